/*
 * Checks which pages and dialogs are open, in which order, and which of them are shown. The first
 * test puts one page into a list and derives the frames from it. The others drive the guard: a
 * move away from unsaved changes adds a question on top, later changes are taken in while it is
 * open, and the answer decides which list comes out.
 */
#include "app/router/navigation_guard.h"
#include "app/router/page_frames.h"
#include "app/router/route_table.h"

#include <QTest>

using namespace Qt::StringLiterals;

// Tests open pages without a window. Pages are written as the names of their routes, the topmost
// last. A "*" after the name means that the page has unsaved changes.
class OpenPagesTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void pagesAndDialogsOpenInTheRightOrder_data()
    {
        QTest::addColumn<QStringList>("open");
        QTest::addColumn<QString>("next");
        QTest::addColumn<QStringList>("result");
        QTest::addColumn<QStringList>("seen");

        const QString home = u"conversations"_s;
        const QString call = u"videoConference"_s;
        const QString form = u"addContactDialog"_s;
        const QString invitation = u"contactInvitationDialog"_s;
        const QString payment = u"paymentStatusObserverDialog"_s;
        // `open` are the pages before and `result` those after `next` opens; `seen` are the ones
        // of `result` that are visible.
        const auto row = [](const char* name, const QStringList& open, const QString& next,
                             const QStringList& result, const QStringList& seen) {
            QTest::newRow(name) << open << next << result << seen;
        };
        row("a dialog lies over its page", {home}, form, {home, form}, {home, form});
        row("a call covers a dialog", {home, form}, call, {home, form, call}, {call});
        row("a dialog of the call lies over it", {home, form, call}, payment,
            {home, form, call, payment}, {call, payment});
        row("an invitation stays visible", {home, invitation}, call, {home, call, invitation},
            {call, invitation});
        row("a payment stays visible", {home, payment}, call, {home, call, payment},
            {call, payment});
        // The call is open already, so it stays below the invitation and no second one is added.
        row("nothing opens twice", {home, call, invitation}, call, {home, call, invitation},
            {call, invitation});
    }

    void pagesAndDialogsOpenInTheRightOrder()
    {
        QFETCH(QStringList, open);
        QFETCH(QString, next);
        OpenPages pages = pagesOf(open);
        pages.put(page(next));
        QTEST(namesOf(pages.all), "result");

        const PageFrames frames = nextFrames({}, pages);
        std::vector<RoutedPage> seen;
        // Goes through the pages in the order of the list, so `seen` doesn't depend on how they
        // are spread over navigators and dialogs.
        for (const RoutedPage& open : pages.all) {
            for (const auto& [navigator, shown] : frames.pages)
                std::ranges::copy_if(shown, std::back_inserter(seen),
                    [&](const RoutedPage& page) { return page.isShown && page.key == open.key; });
            std::ranges::copy_if(frames.dialogs, std::back_inserter(seen),
                [&](const RoutedPage& page) { return page.isShown && page.key == open.key; });
        }
        QTEST(namesOf(seen), "seen");
    }

    void changesAreAppliedWhileTheUserIsAsked()
    {
        const OpenPages open = pagesOf({u"conversations"_s, u"chat"_s, u"addContactDialog*"_s});
        NavigationGuard guard(page(u"unsavedChangesDialog"_s));
        // The pages given here have new keys, but the chat that is open must be recognised as the
        // one that comes up again.
        const OpenPages next = open.replacedBy({page(u"conversations"_s), page(u"chat"_s)});
        QCOMPARE(next.openedAgain, open.all[1].key);

        OpenPages asking = guard.moveTo(open, next);
        QCOMPARE(namesOf(asking.all), namesOf(open.all) << u"unsavedChangesDialog"_s);
        QCOMPARE(asking.openedAgain, 0); // otherwise the chat would take the focus from the dialog
        const RoutedPage invitation = page(u"contactInvitationDialog"_s);
        // Two changes while the question is open: an invitation appears and the chat closes. Both
        // must also hold for the pages that the answer leads to.
        asking = guard.change(asking, [&](OpenPages& pages) { pages.put(invitation); });
        asking = guard.change(asking, [&](OpenPages& pages) { pages.close(open.all[1].key); });

        // The guard remembers the move, so these two answers are tried on copies of it.
        const OpenPages dropped = NavigationGuard(guard).discardChanges(asking);
        QCOMPARE(namesOf(dropped.all), (QStringList{u"conversations"_s, invitation.route->name}));
        const int form = open.all[2].key;
        // Saving clears the mark on the form, which must lead to the same pages as discarding.
        const OpenPages saved = NavigationGuard(guard).change(
            asking, [&](OpenPages& pages) { pages.setChanged(form, false); });
        QCOMPARE(saved.all, dropped.all);

        // The chat at index 1 is gone, so index 0 is the conversations, 1 the form, 2 the question
        // and 3 the invitation.
        const int question = asking.all[2].key;
        const OpenPages kept
            = guard.change(asking, [&](OpenPages& pages) { pages.close(question); });
        // Closing the question gives up the move, so there is nothing left to discard and the form
        // stays.
        QCOMPARE(guard.discardChanges(kept).all, kept.all);
        QVERIFY(kept.contains(form));
    }

    void aNewDialogDoesNotKeepTheProgramRunning()
    {
        const OpenPages open = pagesOf({u"conversations"_s, u"addContactDialog*"_s});
        NavigationGuard guard(page(u"unsavedChangesDialog"_s));
        const RoutedPage invitation = page(u"contactInvitationDialog"_s);
        // The empty target stands for the end of the program. A dialog that opens during the
        // question must not survive here, unlike in the test above.
        const OpenPages asking = guard.change(
            guard.moveTo(open, {}), [&](OpenPages& pages) { pages.put(invitation); });
        QVERIFY(asking.contains(invitation.key));
        QVERIFY(guard.discardChanges(asking).all.empty());
    }

private:
    RoutedPage page(const QString& name)
    {
        // A star at the end is cut off and becomes `hasChanges`: "chat*" gives the route "chat"
        // with unsaved changes. The name must be in the table.
        const auto route
            = std::ranges::find(m_routes, name.chopped(name.endsWith(u'*')), &Route::name);
        return {.route = &*route,
            .path = route->path,
            .key = ++m_lastKey,
            .hasChanges = name.endsWith(u'*')};
    }

    OpenPages pagesOf(const QStringList& names)
    {
        OpenPages pages;
        for (const QString& name : names)
            pages.all.push_back(page(name));
        return pages;
    }

    static QStringList namesOf(const std::vector<RoutedPage>& pages)
    {
        QStringList names;
        for (const RoutedPage& page : pages)
            names.append(page.route->name);
        return names;
    }

    // The pages point to these routes, so the table must stay unchanged while they are used.
    const std::vector<Route> m_routes = routeTable(false);
    // The first key is 1, so no page has the 0 that `openedAgain` is compared with.
    int m_lastKey = 0;
};

QTEST_APPLESS_MAIN(OpenPagesTest)
#include "open_pages_test.moc"
