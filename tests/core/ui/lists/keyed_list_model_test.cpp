#include "core/ui/lists/keyed_list_model.h"

#include <QAbstractItemModelTester>
#include <QRandomGenerator>
#include <QSignalSpy>
#include <QTest>

using namespace Qt::StringLiterals;

struct Row {
    Q_GADGET
    Q_PROPERTY(QString text MEMBER text)

public:
    QString id;
    QString text;

    bool operator==(const Row&) const = default;
};

using Rows = std::vector<Row>;

// One row for each letter. The upper and lower case of a letter have the same key, but different
// texts.
static Rows rows(const QString& letters)
{
    Rows result;
    for (const QChar letter : letters)
        result.push_back({letter.toLower(), letter});
    return result;
}

// The list that a view would show if it only followed the model's signals.
class Follower : public QObject {
public:
    explicit Follower(const KeyedListModel<Row, &Row::id>& model)
    {
        connect(&model, &QAbstractItemModel::rowsRemoved, this, [&](auto&, int first, int last) {
            steps += u"-%1 "_s.arg(last - first + 1);
            shown.remove(first, last - first + 1);
        });
        connect(&model, &QAbstractItemModel::rowsInserted, this, [&](auto&, int first, int last) {
            steps += u"+%1 "_s.arg(last - first + 1);
            for (int row = first; row <= last; ++row)
                shown.insert(row, model.items()[size_t(row)].text);
        });
        connect(
            &model, &QAbstractItemModel::rowsMoved, this, [&](auto&, int from, int, auto&, int to) {
                steps += u"> "_s;
                shown.move(from, to > from ? to - 1 : to);
            });
        connect(&model, &QAbstractItemModel::dataChanged, this, [&](auto& first, auto& last) {
            steps += u"!%1 "_s.arg(last.row() - first.row() + 1);
            for (int row = first.row(); row <= last.row(); ++row)
                shown[row] = model.items()[size_t(row)].text;
        });
        connect(&model, &QAbstractItemModel::modelReset, this, [] { QFAIL("a reset"); });
    }

    QStringList shown;
    QString steps;
};

class KeyedListModelTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void newContentsNeedTheFewestChanges_data()
    {
        QTest::addColumn<QString>("before");
        QTest::addColumn<QString>("after");
        QTest::addColumn<QString>("steps");

        QTest::newRow("nothing new") << u"abc"_s << u"abc"_s << u""_s;
        QTest::newRow("first contents") << u""_s << u"abc"_s << u"+3 "_s;
        QTest::newRow("all gone") << u"abc"_s << u""_s << u"-3 "_s;
        QTest::newRow("neighbours change together") << u"abcde"_s << u"aBCdE"_s << u"!2 !1 "_s;
        QTest::newRow("last to the top") << u"abcde"_s << u"eabcd"_s << u"> "_s;
        QTest::newRow("first to the end") << u"abcde"_s << u"bcdea"_s << u"> "_s;
        QTest::newRow("swapped ends") << u"abcde"_s << u"ebcda"_s << u"> > "_s;
        QTest::newRow("runs come and go") << u"abxyc"_s << u"pqabcr"_s << u"-2 +2 +1 "_s;
        QTest::newRow("everything") << u"abcdef"_s << u"fnBde"_s << u"-1 -1 > +1 !1 "_s;
        QTest::newRow("a key twice") << u"ab"_s << u"abAc"_s << u"+1 "_s;
    }

    void newContentsNeedTheFewestChanges()
    {
        QFETCH(const QString, before);
        QFETCH(const QString, after);

        KeyedListModel<Row, &Row::id> model;
        const QAbstractItemModelTester tester(&model);
        Follower follower(model);
        model.setItems(rows(before));
        follower.steps.clear();
        model.setItems(rows(after));
        QTEST(follower.steps, "steps");
    }

    void viewsAlwaysShowTheNewContents()
    {
        QRandomGenerator random(7);
        KeyedListModel<Row, &Row::id> model;
        const QAbstractItemModelTester tester(&model);
        Follower follower(model);
        for (int round = 0; round < 500; ++round) {
            QString letters = u"abcdefghijklmnop"_s;
            std::shuffle(letters.begin(), letters.end(), random);
            letters.truncate(random.bounded(int(letters.size()) + 1));
            if (round % 3 == 0)
                letters = letters.toUpper();
            model.setItems(rows(letters));
            QCOMPARE(follower.shown, letters.split(QString(), Qt::SkipEmptyParts));
            QVERIFY(model.items() == rows(letters));
        }
    }

    void delegatesReadTheRow()
    {
        KeyedListModel<Row, &Row::id> model;
        model.setItems(rows(u"ab"_s));
        QCOMPARE(model.roleNames().value(Qt::UserRole), "item");
        QCOMPARE(model.index(1).data(Qt::UserRole).value<Row>().text, u"b"_s);
        QVERIFY(!model.index(1).data(Qt::DisplayRole).isValid());
    }
};

QTEST_GUILESS_MAIN(KeyedListModelTest)
#include "keyed_list_model_test.moc"
