/*
 * Checks how scanned texts are sorted into kinds and how their codes are cut out, with one row for
 * each marker in the environment.
 */
import { environment } from '../../environments/environment';
import { ScannedCodeKind, codeKind, labelCode, lastSegment } from './scanned-code';

describe('scanned codes', () => {
  it.each([
    ['', 'UnrecognisedCode'],
    ['AA0000004603', 'UnrecognisedCode'],
    ...environment.certificationMarkers.map((marker) => [`http://${marker}/x?no=1`, 'CertificationLabelCode']),
    ['lableFind.jsp?no=1', 'CertificationLabelCode'],
    ['http://pc.example/loginUpQrCodeLoginInfo?uuid=1', 'PcLoginCode'],
    ['http://site.example/qrcode/AA0000004603', 'CheckPointCode'],
    ['http://site.example/', 'CheckPointCode'],
  ])('"%s" is a %s', (text, kind) => {
    // The numeric enum maps its value back to the name, so a failing row shows a readable kind.
    expect(ScannedCodeKind[codeKind(text)]).toBe(kind);
  });

  it('end in their code, or carry it as the first value', () => {
    expect(lastSegment('http://site.example/qrcode/ABC123?x=1')).toBe('ABC123');
    expect(lastSegment('ABC123')).toBe('ABC123');
    // Splitting at "=" gives the code as the second piece, and the trailing "=1" is ignored.
    expect(labelCode('http://label.example/?no=12345AA12345AA=1')).toBe('12345AA12345AA');
    expect(labelCode('lableFind.jsp')).toBe('');
  });
});
