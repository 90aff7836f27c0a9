import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';

@Component({
  selector: 'app-start-up',
  imports: [IonContent, TranslatePipe],
  templateUrl: './start-up.page.html',
  styleUrl: './start-up.page.scss',
})
export class StartUpPage {}
