/*
 * Collects a suggestion, an optional phone number and photos in a RecordForm, which is opened on
 * init and does the submitting. The form calls back into this page to find a mistake, to reach the
 * photo box and to save. After a submission, the form is reset and the success screen opens.
 */
import { Component, OnInit, ViewChild, inject } from '@angular/core';
import { NavController } from '@ionic/angular';
import { PhotoComponent } from '@app/components/ui/photo/photo.component';
import { RecordForm } from '@app/services/kept/record-form';
import { Stay } from '@app/services/stay';
import { FeedbackRequest, UserService } from '@app/services/user.service';

const mostPhotos = 4;
const empty = { suggestion: '', telephone: '', imgUrls: [] as string[] };

/** Form to send feedback to the operator of the service. */
@Component({ selector: 'app-feedback', templateUrl: 'feedback.page.html', styleUrl: 'feedback.page.scss', standalone: false })
export class FeedbackPage implements OnInit {
  readonly total = 200;
  readonly mostPhotos = mostPhotos;
  @ViewChild(PhotoComponent) readonly photoComponent?: PhotoComponent;
  private readonly userService = inject(UserService);
  private readonly navigation = inject(NavController);
  private readonly stay = new Stay();
  /**
   * The photo box is passed as a function, because the view query has no result yet when this
   * field is initialized.
   */
  readonly form = new RecordForm('feedback', {
    empty,
    photos: { box: () => this.photoComponent, field: 'imgUrls' },
    findProblem: ({ suggestion }) => (suggestion ? undefined : '请根据要求完善信息'),
    save: (feedback) => this.userService.saveFeedback(toSent(feedback)),
  });

  /** Number of characters that the user can still enter. */
  get words(): number {
    return this.total - this.form.value.suggestion.length;
  }

  ngOnInit(): void {
    void this.form.open();
  }

  submit(): Promise<void> {
    const leave = () => {
      void this.form.reset();
      // The user may have left the page during the submission, and must not be pulled to the
      // success screen then.
      if (!this.stay.over) void this.navigation.navigateForward('/frrdback-success');
    };
    return this.form.submit({ refused: '提交失败' }, { leave });
  }
}

/**
 * Spreads the photo list over four separate fields. With two photos, imgUrl3 and imgUrl4 are
 * undefined; a fifth would be dropped, so mostPhotos must not exceed 4.
 */
function toSent({ suggestion, telephone, imgUrls }: typeof empty): FeedbackRequest {
  const [imgUrl1, imgUrl2, imgUrl3, imgUrl4] = imgUrls;
  return { content: suggestion, userPhone: telephone || undefined, imgUrl1, imgUrl2, imgUrl3, imgUrl4 };
}
