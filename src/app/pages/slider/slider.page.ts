/*
 * Takes picture addresses from the route and exposes them to the template. Without any, it leaves
 * at once through the same start() method that ends the guide.
 */
import { Component, OnInit, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular';
import { SignedInState } from '@app/services/session/signed-in-state';

/** Guide to new features, shown once after an update. The last picture opens the app. */
@Component({ selector: 'app-slider', templateUrl: 'slider.page.html', styleUrl: 'slider.page.scss', standalone: false })
export class SliderPage implements OnInit {
  imgSrcs: string[] = [];
  private readonly route = inject(ActivatedRoute);
  private readonly state = inject(SignedInState);
  private readonly navigation = inject(NavController);

  ngOnInit(): void {
    const addresses = this.route.snapshot.paramMap.get('imgSrcs');
    // "a.png,b.png" becomes two pictures. A missing or empty parameter goes to start().
    if (addresses) this.imgSrcs = addresses.split(',');
    else this.start();
  }

  start(): void {
    void this.navigation.navigateRoot(this.state.token ? '/' : '/login');
  }
}
