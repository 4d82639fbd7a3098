/*
 * Gives contact lists to a test session and waits until the contacts panel shows the effect. Each
 * step goes through measure(), which makes a change and then runs the event loop until a condition
 * on the shown rows holds. The steps build on each other: the search needs the full tree, and the
 * new name and the scrolling need the search to have ended.
 */
#include "fakes/contacts_session.h"
#include "timing.h"

#include <QAbstractItemModel>
#include <QElapsedTimer>
#include <QGuiApplication>
#include <QQmlEngine>
#include <QQuickItem>
#include <QQuickView>
#include <QTextStream>

// Shows 5,000 contacts in 200 groups, searches them and scrolls through all of them.

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

static ContactList largeList()
{
    ContactList list;
    for (int i = 0; i < 200; ++i) {
        // Every tenth group is at the top and holds the nine after it: for i = 37 the parent is
        // 1000 + 37 / 10 * 10 = 1030, while 1030 itself has none.
        list.groups.push_back({.id = 1000 + i,
            .name = u"Dział %1"_s.arg(i),
            .parentId = i % 10 ? std::optional<qint64>(1000 + i / 10 * 10) : std::nullopt});
    }
    for (int i = 0; i < 5000; ++i) {
        list.contacts.push_back(
            ContactsSession::person(100'000 + i, u"Żaneta Świątek %1"_s.arg(i), {1000 + i % 200}));
    }
    return list;
}

int main(int argc, char* argv[])
{
    const QGuiApplication application(argc, argv);
    const ContactsSession session;
    QQuickView window;
    window.engine()->addImportPath(u"qrc:/qt/qml"_s);
    window.resize(350, 700);
    window.setResizeMode(QQuickView::SizeRootObjectToView);
    window.setSource(QUrl(u"qrc:/qt/qml/Orvo/Contacts/ContactsPanel.qml"_s));
    window.show();
    while (!window.isExposed())
        QCoreApplication::processEvents();
    auto* tree = window.rootObject()->findChild<QQuickItem*>(u"contactTree"_s);
    const auto count = [&] { return tree->property("count").toInt(); };

    int shown = 0; // rows in the newest frame
    // Read just before a frame is drawn, so the conditions below wait for a frame with the new
    // rows and not merely for a changed model.
    QObject::connect(&window, &QQuickWindow::afterAnimating, [&] { shown = count(); });
    const auto measure = [&](const QString& what, const auto& change, const auto& isDone) {
        QElapsedTimer timer;
        timer.start();
        change();
        while (!isDone())
            QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
        print(what, double(timer.nsecsElapsed()) / 1e6);
    };
    const ContactList list = largeList();
    // Groups are rows too, so more than 5,000 rows means that contacts and groups are there.
    measure(
        u"The stored tree shows"_s, [&] { session.setList(list); }, [&] { return shown > 5000; });

    auto* cubit = window.rootObject()->property("cubit").value<QObject*>();
    const auto search = [&](const QString& text) {
        QMetaObject::invokeMethod(cubit, "searchContacts", Q_ARG(QString, text));
    };
    // 111 names have a number that starts with 49: 49 itself, 490 to 499 and 4900 to 4999. The
    // upper limit keeps a frame of the old tree from ending the measurement, the lower one a frame
    // without rows.
    measure(
        u"A search shows"_s, [&] { search(u"swiatek 49"_s); },
        [&] { return shown > 0 && shown < 1000; });
    measure(u"Its end shows"_s, [&] { search({}); }, [&] { return shown > 5000; });

    int changed = 0;
    const auto* rows = cubit->property("rows").value<QAbstractItemModel*>();
    QObject::connect(rows, &QAbstractItemModel::dataChanged,
        [&](const QModelIndex& first, const QModelIndex& last) {
            // Both ends belong to the range, so a change from row 7 to row 7 counts as one.
            changed += last.row() - first.row() + 1;
        });
    // A copy in which one contact differs, so the count shows how far a single change spreads.
    ContactList next = list;
    next.contacts[2500].attributes[1].value = u"Żaneta Świątek 2500 B"_s;
    measure(u"A new name shows"_s, [&] { session.setList(next); }, [&] { return changed > 0; });
    QTextStream(stdout) << "Rows changed by it: " << changed << '\n';

    std::vector<double> frames;
    // 240,000 pixels in steps of 240 make 1,000 frames, each five rows of 48 pixels further.
    for (double y = 0; y < 5000 * 48.0; y += 240) {
        const double before = workedMilliseconds();
        tree->setProperty("contentY", y);
        QElapsedTimer frame;
        frame.start();
        // Leaves 8 ms to draw the frame. Idle waiting in them adds nothing, since the figure is
        // processor time.
        while (frame.elapsed() < 8)
            QCoreApplication::processEvents(QEventLoop::AllEvents, 1);
        frames.push_back(workedMilliseconds() - before);
    }
    std::ranges::sort(frames);
    print(u"Scrolled by five rows, a frame"_s, frames[frames.size() / 2]);
    print(u"99 of 100 frames within"_s, frames[frames.size() * 99 / 100]);
    print(u"The slowest of "_s + QString::number(frames.size()), frames.back());
}
