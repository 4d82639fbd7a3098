#include "core/ui/choices/selection_tree_model.h"

#include <QTest>

using namespace Qt::StringLiterals;

class Tree : public SelectionTreeModel {
public:
    explicit Tree(Mode mode)
    {
        m_mode = mode;
        show();
        setVisibleArea({0, 0, 2000, 2000});
        setWidth(800);
        toggleExpanded(2);
        toggleExpanded(5);
        connect(this, &SelectionTreeModel::chosen, this,
            [this](const QList<qint64>& ids) { last = ids; });
    }

    void show()
    {
        // Nodes: 1, 2 with the children 3 and 4 (locked), 5 with the child 6 (locked)
        setNodes({{.id = 1, .label = u"one"_s},
            {.id = 2,
                .label = u"two"_s,
                .children = {{.id = 3, .label = u"three"_s},
                    {.id = 4, .label = u"four"_s, .isLocked = m_mode != RadioButtons}}},
            {.id = 5,
                .label = u"five"_s,
                .children = {{.id = 6, .label = u"six"_s, .isLocked = m_mode != RadioButtons}}}});
    }

    // The ticks of all rows in reading order: x for ticked, - for not ticked, ~ for mixed.
    QString marks()
    {
        QString marks = root().tick ? (*root().tick ? u"x"_s : u"-"_s) : u"~"_s;
        for (int index = 0;;) {
            const auto row = rowAfter(index, 1).value<SelectionTreeItem>();
            if (row.index == index)
                return marks;
            index = row.index;
            marks += row.tick ? (*row.tick ? u'x' : u'-') : u'~';
        }
    }

    QList<qint64> last;
};

class SelectionTreeTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void ticksSpreadToParentsAndChildren()
    {
        Tree tree(SelectionTreeModel::CheckboxesWithRoot);
        QCOMPARE(tree.marks(), u"----xxx"_s); // only the locked nodes are ticked
        for (int i = 0; i < 2; ++i) {
            tree.toggle(2); // ticks all children that aren't locked
            QCOMPARE(tree.marks(), u"~-xxxxx"_s);
            tree.toggle(3);
            QCOMPARE(tree.marks(), u"----xxx"_s);
        }
        tree.toggle(3);
        QCOMPARE(tree.marks(), u"~-xxxxx"_s);
        QCOMPARE(tree.last, QList<qint64>{3});
        tree.toggle(1);
        QCOMPARE(tree.marks(), u"xxxxxxx"_s);
        tree.toggle(5); // locked, because all its children are
        QCOMPARE(tree.marks(), u"xxxxxxx"_s);
        tree.toggle(0);
        QCOMPARE(tree.marks(), u"---- xxx"_s.remove(u' '));
        QVERIFY(tree.last.isEmpty());
        tree.toggle(0);
        QCOMPARE(tree.last, (QList<qint64>{1, 3}));
    }

    void nodesStayExpandedWhenTheyAreSetAgain()
    {
        Tree tree(SelectionTreeModel::CheckboxesWithRoot);
        tree.toggleExpanded(5);
        tree.show();
        QCOMPARE(tree.marks(), u"----xx"_s);
    }

    void onlyOneLeafIsChosen()
    {
        Tree tree(SelectionTreeModel::RadioButtons);
        tree.toggle(3);
        QCOMPARE(tree.last, QList<qint64>{3});
        tree.toggle(2); // has children, so it can't be chosen
        tree.toggle(1);
        QCOMPARE(tree.last, QList<qint64>{1});
    }
};

QTEST_MAIN(SelectionTreeTest)
#include "selection_tree_test.moc"
