/*
 * Lets a person try sign-off, photos, probes and the camera by hand against the `simulatedPhone`
 * global. Results land in signals, while changes to the phone are written straight into the
 * simulated object. Presence and camera permission are therefore held twice, in a signal and in
 * the phone, and their handlers must change both. The phone is read while the class is being
 * constructed, so the global has to exist before the screen is created.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonInput } from '@ionic/angular/ion-input';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { DeviceFiles } from '../../../../platform/ports';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { DevicePhotos } from '../../../core/documents/device-photos';
import { PhotoMenu } from '../../../core/documents/photo-menu';
import { RecordPhotos } from '../../../core/documents/record-photos';
import { FrameTitle } from '../../../core/frame/title-bar';
import { EmployeeService } from '../../../domain/employees/employee.service';
import { ProbePicker } from '../../../domain/probes/probe-picker';
import { TemperatureField } from '../../../domain/probes/temperature-field';
import { SignoffService } from '../../../domain/sign-off/signoff.service';
import { PrinterTrial } from './printer-trial';

/** The device parts of the app to try by hand, and what happens around the simulated phone meanwhile. */
@Component({
  selector: 'device-lab-screen',
  imports: [
    FrameTitle,
    IonButton,
    IonContent,
    IonInput,
    IonItem,
    IonList,
    IonToggle,
    PhotoMenu,
    PrinterTrial,
    ProbePicker,
    TemperatureField,
  ],
  templateUrl: './device-lab.view.html',
  styleUrl: './device-lab.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DeviceLabCtrl {
  private readonly storage = inject(LocalStorageService);
  private readonly dialogs = inject(Dialogs);
  private readonly employees = inject(EmployeeService);
  private readonly signoff = inject(SignoffService);
  private readonly photos = inject(DevicePhotos);
  private readonly files = inject(DeviceFiles);
  private readonly phone = simulatedPhone;

  protected readonly reading = signal<number | null>(null);
  protected readonly signOffResult = signal('');
  protected readonly photo = signal<{ file: string; address: string; size: number } | null>(null);

  protected readonly orderPhotos = new RecordPhotos({
    type: 2,
    subtypes: [202],
    picture: { quality: 85, width: 1920, height: 1080 },
  });

  /**
   * Thermometers and printers share one list. Each `present` signal starts as a copy of the
   * device's flag, and nothing in this class follows a later change that bypasses setPresent.
   */
  protected readonly nearby = [
    ...Object.values(this.phone.thermometers),
    ...Object.values(this.phone.labelPrinters),
  ].map((device) => ({ device, present: signal(device.present) }));
  protected readonly cameraAllowed = signal(this.phone.camera.next !== 'refuse');

  protected async signOff(): Promise<void> {
    const outletId = this.storage.get('currentCompanyId') ?? '';
    try {
      const { data } = await this.employees.getManagerEmployees(outletId);
      // A response without data opens the sign-off with an empty list instead of failing.
      const signer = await this.signoff.sign({ employees: data ?? [] });
      this.signOffResult.set(
        signer ? `Signed by ${signer.firstName} ${signer.lastName}` : 'Not signed',
      );
    } catch {
      void this.dialogs.alert({ title: 'Error', text: 'The managers could not be loaded.' });
    }
  }

  protected async takePhoto(): Promise<void> {
    const file = await this.photos.take({
      source: 'camera',
      quality: 80,
      width: 1600,
      height: 1200,
    });
    // Without a file the photo taken before stays in the signal.
    if (!file) return;
    // Address and size are both awaited before the signal is set once, so a new file is not paired
    // with the size of the last one.
    const [address, size] = await Promise.all([
      this.files.viewAddress(file),
      this.files.size(file),
    ]);
    this.photo.set({ file, address, size });
  }

  protected async showOrderPhotos(): Promise<void> {
    const place = { companyId: this.storage.get('currentCompanyId'), objectId: '77', subtype: 202 };
    // The record is loaded before its menu opens. A picture added there goes to the same object,
    // 77, and to subtype 202, the one that `orderPhotos` is set up for.
    await this.orderPhotos.load(place.objectId);
    this.orderPhotos.showMenu((file) => this.orderPhotos.upload(file, place));
  }

  protected setPresent(
    { device, present }: (typeof this.nearby)[number],
    isPresent: boolean,
  ): void {
    present.set(isPresent);
    if (isPresent) device.comeBack();
    else device.vanish();
  }

  protected warmUp(celsius: string): void {
    // Number('') and Number('  ') are both 0, so blank text is refused first, or clearing the
    // field would set the probes to 0. '21.5' sets 21.5, while 'abc' gives NaN and changes
    // nothing.
    if (!celsius.trim() || isNaN(Number(celsius))) return;
    for (const probe of Object.values(this.phone.thermometers)) probe.temperature = Number(celsius);
  }

  protected allowCamera(allowed: boolean): void {
    this.cameraAllowed.set(allowed);
    // Stores one of two words; 'refuse' is the one that the first value of `cameraAllowed` is
    // derived from.
    this.phone.camera.next = allowed ? 'take' : 'refuse';
  }
}
