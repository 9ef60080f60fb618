/**
 * Serves the built app, and stands in for the service: at "/rest/", and with data of their own at
 * "/sandbox/rest/", "/release-candidate/rest/" and "/beta/rest/". All data is in memory and made
 * anew at each start.
 *
 * Accounts, all with the password "harbour":
 *
 *     manager@harbour.test   every right, all outlets, no PIN yet
 *     outlet@harbour.test    one outlet, fewer rights, PIN 1234
 *     staff@harbour.test     no roles, no PIN yet
 *     closed@harbour.test    a disabled account
 *     group@harbour.test     an account in each of the two corporates, PIN 1234
 *     kiosk@harbour.test     a shared tablet, and no person: its staff clock there, each with the PIN 1234
 *     lakeview@harbour.test  one outlet, whose staff come from a payroll system, PIN 1234
 *
 * Stock counts, of the last weeks and for new ones:
 *
 *     Quayside Restaurant    some 300 products in 12 locations; timed counts, several a day
 *     Lighthouse Café        fewer products; one count a day
 *     Mill Lane Bakery       5,000 lines in 40 locations
 *     Dockside Dry Store     nothing to count
 *
 * Product categories:
 *
 *     Quayside Restaurant    three levels; a few products are discontinued
 *     Lighthouse Café        a tree of its own, with two levels
 *     Prairie Table Lakeview an empty tree
 *     Dockside Dry Store     none
 *
 * Food checks that wait for a manager:
 *
 *     Quayside Restaurant    301, more than a page holds
 *     Lighthouse Café        none
 *
 * At the bakery's tablet, each with the PIN 1234:
 *
 *     Yusuf Demir            his shift begins in 5 minutes
 *     Rosa Lindgren          hers in 3 hours; tips were charged for her
 *     Kwame Mensah           his began 2 hours ago
 *     Maya Fofana            no shift today
 *     Sofia Marin            clocks in whenever she likes
 *     Alice Tran             at work; so is Elif Arslan, after a break
 *     Piotr Zielinski        on a break; Jonas Weber too, and may not return yet
 *     Leo Castellano         has clocked out
 *
 * The bakery and Prairie Table Downtown ask their staff wellness questions.
 *
 * Product labels:
 *
 *     Quayside Restaurant    "Pass" has three templates that fit, "Pastry" none
 *     Lighthouse Café        no printers, and no product search
 *     Prairie Table Downtown one printer, "Line"
 *
 * Waste, recipes and margins:
 *
 *     Quayside Restaurant    adjustments of two types; "Fish & chips" has a method and a final picture,
 *                            "Mussels in cider" no method, "Crab sandwich" no recipe in use
 *     Lighthouse Café        makes "Fish & chips" its own way, and has no recipe for anything else
 *     Mill Lane Bakery       has no prices; nor has Prairie Table Lakeview
 *
 * Staff records:
 *
 *     Quayside Restaurant    the wizard for new staff; Callum Reid leaves soon, Dylan Price is lent in;
 *                            Priya Nair has appraisals and courses, Owen Pugh has been warned
 *     Lighthouse Café        its supervisor sees no pay rates
 *     Prairie Table Downtown the short form for new staff, and a list of reasons for leaving
 *     Prairie Table Lakeview a payroll system keeps the staff, and has somebody new
 *
 * Logbooks:
 *
 *     Quayside Restaurant    cases due yesterday, today and never
 *     Lighthouse Café        cases of its own; Prairie Table Downtown too
 *     Mill Lane Bakery       nothing yet
 *
 * Administration of corporates, for group@harbour.test:
 *
 *     Shift Supervisor       a role with permissions of every kind
 *     Earlier messages       a category of alerts without its parent
 *
 * Notifications:
 *
 *     group@harbour.test     70 as an auditor of Harbour; everybody else three, two of them unread
 *
 * The server can be told to misbehave, by a test that runs in its process:
 *
 *     server.delay('server/ping', 2500);            answers late
 *     server.fail('POST security/userAccount/login', 503, 'Down for an hour', 1);
 *     server.drop('*', 1);                          ends the connection without an answer
 *     server.answer('settings/*', 'Try later');     this text in its place; '' for nothing
 *     server.leaveOut('ods/*', 'description');      this field is null, in lists in the first record; '*' for all
 *     server.mend();                                ends all of these
 *     server.expireTokens('manager@harbour.test');  their login tokens no longer count
 *     server.requireUpdate('Please update.');       the app is out of date; null: it is not
 *     server.sendNumericIds();                      every corporate's ids are numbers, as the second one's always are
 *     server.startAfresh();                         data, faults and requests as at the start
 *     server.requests('PUT *');                     what it was asked, without secrets
 *     server.world.people                           its data at "/rest/", to read and to change
 *
 * or by anyone, with the same names and arguments:
 *
 *     curl -X POST 'localhost:8100/control/delay?call=server/ping&milliseconds=2500'
 *     curl -X POST 'localhost:8100/control/fail?call=settings/*&status=503&message=Down&times=1'
 *     curl -X POST 'localhost:8100/control/drop?call=*&times=1'
 *     curl -X POST 'localhost:8100/control/answer?call=settings/*&text=Try+later'
 *     curl -X POST 'localhost:8100/control/leaveOut?call=ods/*&field=description'
 *     curl -X POST 'localhost:8100/control/mend'
 *     curl -X POST 'localhost:8100/control/expireTokens?email=manager@harbour.test'
 *     curl -X POST 'localhost:8100/control/requireUpdate?message=Please+update.'
 *     curl -X POST 'localhost:8100/control/sendNumericIds'
 *     curl -X POST 'localhost:8100/control/startAfresh'
 *     curl 'localhost:8100/control/requests?call=PUT+*'
 *
 * A call is a path behind "/rest/", possibly with its method in front; "*" stands for any text.
 * Files of the app are meant by their names ("main.js"). `times` limits a fault to the next requests.
 */
import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import compression from 'compression';
import express, { type ErrorRequestHandler } from 'express';
import { appFiles } from './app-files';
import { controlRoutes } from './control-routes';
import { callTest, Faults } from './faults';
import { ReceivedRequests, type ReceivedRequest } from './received-requests';
import { domains } from './routes';
import type { World } from './sample/world';
import { Refusal, Service } from './service';

export async function startLocalServer(options: {
  port: number;
  appFolder: string;
}): Promise<LocalServer> {
  const server = new LocalServer(options.appFolder);
  await server.listen(options.port);
  return server;
}

export class LocalServer {
  private readonly services = [
    new Service('/rest/', ''),
    new Service('/sandbox/rest/', 'Sandbox'),
    new Service('/release-candidate/rest/', 'Release Candidate'),
    new Service('/beta/rest/', 'Beta'),
  ];
  private readonly faults = new Faults();
  private readonly received = new ReceivedRequests();
  private readonly http: Server;

  constructor(appFolder: string) {
    const app = express();
    app.disable('x-powered-by');
    app.use(compression());
    app.use('/control', controlRoutes(this));
    for (const service of this.services) {
      app.use(service.base, express.json({ limit: '50mb' }), (request, _response, next) => {
        this.received.add(service, request);
        next();
      });
    }
    app.use(this.faults.handler(this.services.map(({ base }) => base)));
    for (const service of this.services) {
      for (const addRoutes of domains) addRoutes(service);
      app.use(service.base, service.router());
      app.use(service.webRoot, service.pageRouter());
    }
    app.use(appFiles(appFolder));
    app.use(sendFailure);
    this.http = createServer(app);
    // Clients close what they no longer use. Closed here, a connection could end under their next request.
    this.http.keepAliveTimeout = 0;
  }

  /** Such as "http://localhost:8100". */
  get url(): string {
    return `http://localhost:${(this.http.address() as AddressInfo).port}`;
  }

  get world(): World {
    return this.services[0].world;
  }

  delay(call: string, milliseconds: number, times?: number): void {
    this.faults.add(call, times, { delay: milliseconds });
  }

  fail(call: string, status = 500, message = 'The service failed.', times?: number): void {
    this.faults.add(call, times, {
      answer: (response) => void response.status(status).json({ message }),
    });
  }

  drop(call: string, times?: number): void {
    this.faults.add(call, times, { drop: true });
  }

  answer(call: string, text: string, times?: number): void {
    this.faults.add(call, times, {
      answer: (response) => void response.type('json').end(text),
    });
  }

  leaveOut(call: string, field: string): void {
    this.faults.add(call, undefined, { gap: field });
  }

  mend(): void {
    this.faults.clear();
  }

  expireTokens(email: string): void {
    for (const { world } of this.services) {
      for (const person of world.people) {
        if (person.account?.email === email) world.sessions.expireOf(person.id);
      }
    }
  }

  requireUpdate(message: string | null): void {
    for (const service of this.services) service.requiredUpdate = message;
  }

  sendNumericIds(): void {
    for (const { world } of this.services) {
      for (const corporate of world.corporates) corporate.numericIds = true;
    }
  }

  startAfresh(): void {
    for (const service of this.services) service.startAfresh();
    this.mend();
    this.received.forget();
  }

  requests(call = '*'): ReceivedRequest[] {
    return this.received.matching(callTest(call));
  }

  listen(port: number): Promise<void> {
    return new Promise((resolve, reject) => {
      this.http.once('error', reject);
      this.http.listen(port, resolve);
    });
  }

  close(): Promise<void> {
    return new Promise((resolve) => {
      this.http.close(() => resolve());
      this.http.closeAllConnections();
    });
  }
}

const sendFailure: ErrorRequestHandler = (error, _request, response, next) => {
  if (response.headersSent) {
    next(error);
  } else if (error instanceof Refusal) {
    response.status(error.status).json({ message: error.message, ...error.details });
  } else if (error.status >= 400 && error.status < 500) {
    response.status(error.status).json({ message: 'The request cannot be read.' });
  } else {
    console.error(error);
    response.status(500).json({ message: 'The service failed.' });
  }
};
