/*
 * Tests the board that shows an organization's groups as columns of tiles, from the layout up to
 * the keyboard focus in a window. The first two tests call the layout and the search as plain
 * functions. The next one drives the cubit, whose model has rows for only a small part of the
 * people, and the last one opens the QML view. Clock and PersonNumbers are replaced in the service
 * container before the first test, and the container is cleared after the last.
 */
#include "fakes/fake_clock.h"
#include "feature/organization/domain/person_numbers.h"
#include "feature/organization/presentation/board/scheme_board_cubit.h"
#include "view_under_test.h"

#include "core/di/service_container.h"

#include <QSignalSpy>
#include <QTest>

using namespace Qt::StringLiterals;

// Person i of a group gets the id * 1000 + i, so person 2 of group 1 is 1002, which the search
// test looks for. The ids stay distinct while a group has at most 1000 people.
static SchemeGroup groupOf(qint64 id, int people)
{
    SchemeGroup group{.id = id, .name = QString::number(id)};
    for (int i = 0; i < people; ++i) {
        group.people.push_back(
            {.id = id * 1000 + i, .name = u"Ewa"_s, .surname = u"Żuk %1"_s.arg(i)});
    }
    return group;
}

class SchemeBoardTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void initTestCase()
    {
        services().substitute<Clock>(std::make_shared<FakeClock>());
        services().substitute(std::make_shared<PersonNumbers>(nullptr)); // never sends a request
    }
    void cleanupTestCase() { services().clear(); }

    void groupsSpanTheirSubgroups()
    {
        const SchemeGroups groups{
            {.id = 1, .name = u"1"_s, .groups = {groupOf(2, 2), groupOf(3, 0)}}, groupOf(4, 0)};
        const QList<SchemeHue> hues = SchemePalette().hues();
        const auto large = layOutScheme(groups, SchemeViewType::EditableView, hues);
        // Columns are 324 apart. Group 1 covers the two columns of its subgroups without the last
        // gap, 2 * 324 - 12 = 636, and group 4 starts the third column at 2 * 324 = 648.
        QCOMPARE(large.groups[0].place.width(), 636);
        QCOMPARE(large.groups[2].place.x(), 324);
        QCOMPARE(large.groups[3].place.x(), 648);
        QCOMPARE(large.groups[1].groupPath, u"1 / 2"_s);
        QCOMPARE(large.endings.back().place.x(), 972); // the button for a new group
        const auto small = layOutScheme(groups, SchemeViewType::PreviewMinimized, hues);
        QCOMPARE(small.groups[0].place.width(), 115);
        QCOMPARE(small.endings.size(), 3u);

        // The arrow keys move down to a person, across, and back up.
        SchemeTile tile = large.groups[0];
        for (const auto& [step, place] : std::vector<std::pair<BoardStep, QPointF>>{
                 {BoardStep::down, large.groups[1].place.topLeft()},
                 {BoardStep::down, large.people[0].place.topLeft()},
                 {BoardStep::right, large.endings[1].place.topLeft()},
                 {BoardStep::up, large.groups[2].place.topLeft()},
                 {BoardStep::right, large.endings[2].place.topLeft()}}) {
            const auto next = nextTile(large, tile, step);
            QVERIFY(next);
            QCOMPARE(next->place.topLeft(), place);
            // Each step starts where the last one ended. Moving right keeps the level: from group
            // 3 it reaches the ending in the column of group 4, not group 4 itself.
            tile = *next;
        }
    }

    void theSearchDistinguishesAccents()
    {
        const OrganizationScheme scheme({groupOf(1, 3), groupOf(2, 0)});
        const auto found
            = [&](const QString& text) { return filterSchemeByQuery(scheme, text).peopleCount(); };
        QCOMPARE(found(u"ŻUK"_s), 3);
        QCOMPARE(found(u"zuk"_s), 0);
        QCOMPARE(found(u"1002"_s), 1);
        QCOMPARE(found(u" ewa"_s), 3);
        QCOMPARE(found(u"."_s), 0);
        QCOMPARE(int(filterSchemeByQuery(scheme, u"ewa"_s).groups().size()), 1);
    }

    void aChangeUpdatesOnlyItsTile()
    {
        SchemeBoardCubit board;
        board.setVisibleArea({0, 0, 1000, 1000});
        SchemeGroups groups{groupOf(1, 500), groupOf(2, 500)};
        const auto show = [&] {
            board.show(OrganizationScheme(groups), SchemeViewType::PreviewMaximized, 0, 9);
        };
        show();
        QAbstractItemModel* people = board.people();
        const int rows = people->rowCount();
        QVERIFY(rows < 50);

        // Created after the first show(), so it counts only the signals of the second one.
        const QSignalSpy changes(people, &QAbstractItemModel::dataChanged);
        groups[0].people[3].surname = u"Wax"_s;
        show();
        QCOMPARE(changes.size(), 1);

        // Rows of tiles that scroll out of view are reused.
        for (int y = 0; y < 20000; y += 100)
            board.setVisibleArea({0, qreal(y), 1000, 1000});
        QVERIFY(people->rowCount() <= rows + 4);
    }

    void theFocusReturnsToATileThatWasScrolledAway()
    {
        SchemeGroups groups;
        for (int id = 1; id <= 100; ++id)
            groups.push_back(groupOf(id, 0));
        ViewUnderTest view(QUrl(u"qrc:/SchemeBoardUnderTest.qml"_s),
            {{u"scheme"_s, QVariant::fromValue(OrganizationScheme(groups))}});
        QVERIFY(view.isShown());
        QQuickWindow* window = view.root()->window();
        view.root()->forceActiveFocus(Qt::TabFocusReason);
        QTest::keyClick(window, Qt::Key_Right);
        QCOMPARE(focusedTile(*window), 2);

        auto* canvas = view.root()->findChild<QQuickItem*>(u"schemeBoard"_s);
        for (const int x : {5000, 10000, 15000}) {
            canvas->setProperty("contentX", x);
            // The column at the left edge is x / 324 + 1: for x = 5000 it is 16, which starts at
            // 15 * 324 = 4860. Waiting for its tile lets the board catch up with the scrolling
            // before the focus is checked.
            QTRY_VERIFY(view.find(QString::number(x / 324 + 1)));
            QCOMPARE(canvas->property("contentX").toInt(), x);
            QCOMPARE(window->activeFocusItem(), view.root());
        }
        QTest::keyClick(window, Qt::Key_Right);
        QCOMPARE(focusedTile(*window), 3);
    }

private:
    static int focusedTile(const QQuickWindow& window)
    {
        const QQuickItem* item = window.activeFocusItem();
        // Climbs from the focused item to the tile around it. isValid() asks whether the property
        // exists, so a value of false also ends the search. Without such a tile the result is 0,
        // which is no group's id in this test.
        while (item && !item->property("isUsed").isValid())
            item = item->parentItem();
        return item ? item->property("item").value<SchemeTile>().groupId : 0;
    }
};

QTEST_MAIN(SchemeBoardTest)
#include "scheme_board_test.moc"
