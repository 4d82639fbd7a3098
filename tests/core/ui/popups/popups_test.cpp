#include "view_under_test.h"

#include <QQmlProperty>
#include <QRegularExpression>
#include <QStyleHints>

using namespace Qt::StringLiterals;

class PopupsTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void init()
    {
        QTest::failOnWarning(QRegularExpression(u"."_s));
        // Two presses of a test count as a double press, even on a busy computer.
        QGuiApplication::styleHints()->setMouseDoubleClickInterval(60'000);
        m_view = std::make_unique<ViewUnderTest>(QUrl(u"qrc:/popups/PopupsUnderTest.qml"_s));
        QVERIFY(m_view->isShown());
    }

    void cleanup() { m_view.reset(); }

    void aMenuWorksByKeyboard_data()
    {
        QTest::addColumn<QList<Qt::Key>>("keys");
        QTest::addColumn<QString>("chosen");
        QTest::newRow("past what can't be chosen") << QList{Qt::Key_Down} << u"Rename"_s;
        QTest::newRow("to the end") << QList{Qt::Key_End} << u"Remove"_s;
        QTest::newRow("and back") << QList{Qt::Key_End, Qt::Key_Home} << u"Open"_s;
        QTest::newRow("around the end") << QList{Qt::Key_Up, Qt::Key_Up} << u"Rename"_s;
    }

    void aMenuWorksByKeyboard()
    {
        QFETCH(QList<Qt::Key>, keys);
        keys.prepend(Qt::Key_Return);
        keys.prepend(Qt::Key_Tab);
        keys.append(Qt::Key_Return);
        for (const Qt::Key key : keys)
            QTest::keyClick(m_view->root()->window(), key);
        QTEST(m_view->root()->property("chosen").toString(), "chosen");
    }

    void popupsDoNotCoverTheirButton()
    {
        m_view->click(u"Low"_s);
        QTRY_VERIFY(bottomOf(u"Remove"_s) <= m_view->find(u"Low"_s)->mapToScene({}).y());

        const QQuickItem& explained = *m_view->find(u"Explained"_s);
        QTest::mouseMove(m_view->root()->window(), explained.mapToScene({5, 5}).toPoint());

        QTRY_VERIFY(bottomOf(u"Explanation"_s) <= explained.mapToScene({}).y());
    }

    void theSecondClickDoesNotReachTheItemBelow()
    {
        m_view = std::make_unique<ViewUnderTest>(QUrl(u"qrc:/popups/SecondPressUnderTest.qml"_s));
        QVERIFY(m_view->isShown());
        const QPoint place(50, 50);
        for (int i = 0; i < 2; ++i)
            QTest::mouseClick(m_view->root()->window(), Qt::LeftButton, {}, place);
        QVERIFY(m_view->root()->property("isDeleted").toBool());
        QCOMPARE(m_view->root()->property("rowClicks").toInt(), 0);
        QGuiApplication::styleHints()->setMouseDoubleClickInterval(0); // turns off double clicks
        QTest::mouseClick(m_view->root()->window(), Qt::LeftButton, {}, place);
        QCOMPARE(m_view->root()->property("rowClicks").toInt(), 1);
    }

    void enterPressedTwiceDoesNotConfirmANewDialog()
    {
        m_view = std::make_unique<ViewUnderTest>(QUrl(u"qrc:/popups/SecondPressUnderTest.qml"_s));
        QVERIFY(m_view->isShown());
        QQuickWindow* window = m_view->root()->window();
        m_view->find(u"Ask"_s)->forceActiveFocus();
        QTest::keyClick(window, Qt::Key_Return);
        QTRY_VERIFY(window->activeFocusItem()->property("text") == u"Yes"_s);
        for (const Qt::Key key : {Qt::Key_Return, Qt::Key_Enter, Qt::Key_Space})
            QTest::keyClick(window, key);
        QVERIFY(!m_view->root()->property("isConfirmed").toBool());

        QTest::keyClick(window, Qt::Key_Tab); // to the field, where Space inserts text
        for (const Qt::Key key : {Qt::Key_Space, Qt::Key_A, Qt::Key_Space})
            QTest::keyClick(window, key);
        QCOMPARE(m_view->root()->property("written").toString(), u" a "_s);
        QTest::keyClick(window, Qt::Key_Backtab);
        QTest::keyClick(window, Qt::Key_Return);
        QVERIFY(m_view->root()->property("isConfirmed").toBool());
    }

    void enterPressedTwiceDoesNotSendTheDraftOfANewPage()
    {
        m_view = std::make_unique<ViewUnderTest>(QUrl(u"qrc:/popups/SecondPressUnderTest.qml"_s));
        QVERIFY(m_view->isShown());
        QQuickWindow* window = m_view->root()->window();
        m_view->find(u"Go on"_s)->forceActiveFocus();
        for (int i = 0; i < 2; ++i)
            QTest::keyClick(window, Qt::Key_Return);
        QCOMPARE(window->activeFocusItem()->property("text"), u"Draft"_s);
        QVERIFY(!m_view->root()->property("isSent").toBool());
        QTest::keyClick(window, Qt::Key_End);
        QTest::keyClick(window, Qt::Key_Return);
        QVERIFY(m_view->root()->property("isSent").toBool());
    }

    void aHintLetsClicksThrough()
    {
        for (int i = 0; i < 3; ++i) // past the two menus to the field
            QTest::keyClick(m_view->root()->window(), Qt::Key_Tab);
        QTRY_VERIFY(m_view->findInPopup(u"Hint"_s));
        QQuickItem* field = m_view->root()->window()->activeFocusItem();
        QCOMPARE(QQmlProperty(field, u"Accessible.description"_s, qmlContext(field)).read(),
            QVariant(u"Hint"_s));
        const QQuickItem& covered = *m_view->find(u"Covered"_s);
        QTRY_VERIFY(bottomOf(u"Hint"_s) > covered.mapToScene({}).y());
        QTest::mouseClick(m_view->root()->window(), Qt::LeftButton, {},
            m_view->findInPopup(u"Hint"_s)->mapToScene({5, 5}).toPoint());
        QCOMPARE(m_view->root()->property("chosen").toString(), u"Covered"_s);
        QTest::keyClick(m_view->root()->window(), Qt::Key_Tab);
        QTRY_VERIFY(!m_view->findInPopup(u"Hint"_s));
    }

    void theWheelScrollsTheUpperDialog()
    {
        m_view->root()->setProperty("areDialogsOpen", true);
        const auto scrollAt = [this](QPointF place) {
            QWheelEvent event(
                place, place, {}, {0, -120}, Qt::NoButton, {}, Qt::NoScrollPhase, false);
            QCoreApplication::sendEvent(m_view->root()->window(), &event);
            return m_view->root()->property("scrolled").toReal();
        };
        QCOMPARE(scrollAt({40, 200}), 0); // beside the dialogs
        QTRY_VERIFY(scrollAt({200, 200}) > 0); // in the upper dialog
    }

private:
    qreal bottomOf(const QString& text) const
    {
        const QQuickItem* item = m_view->findInPopup(text);
        return item ? item->mapToScene({0, item->height()}).y() : qInf();
    }

    std::unique_ptr<ViewUnderTest> m_view;
};

QTEST_MAIN(PopupsTest)
#include "popups_test.moc"
