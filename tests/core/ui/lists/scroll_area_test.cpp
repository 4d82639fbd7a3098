#include "view_under_test.h"

#include <QRegularExpression>

using namespace Qt::StringLiterals;

class ScrollAreaTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void init()
    {
        QTest::failOnWarning(QRegularExpression(u"."_s));
        m_view = std::make_unique<ViewUnderTest>(QUrl(u"qrc:/lists/ScrollAreaUnderTest.qml"_s));
        QVERIFY(m_view->isShown());
    }

    void cleanup() { m_view.reset(); }

    void tabReachesEveryEnabledControl()
    {
        m_view->click(u"First"_s); // Tab continues from the clicked button
        QCOMPARE(focused(), u"First"_s);
        QVERIFY(!window().activeFocusItem()->property("visualFocus").toBool());
        for (const QString& next : {u"Menu"_s, u"Last"_s, u"an area"_s, u"Below"_s, u"First"_s}) {
            press(Qt::Key_Tab);
            QCOMPARE(focused(), next);
        }
        for (const QString& before : {u"Below"_s, u"an area"_s, u"Last"_s}) {
            press(Qt::Key_Backtab);
            QCOMPARE(focused(), before);
        }
        QVERIFY(value("contentY") > 400);

        press(Qt::Key_Tab);
        press(Qt::Key_End);
        QVERIFY(value("textsY") > 400);
    }

    void tabContinuesFromALoadingButton()
    {
        m_view->click(u"Below"_s);
        press(Qt::Key_Tab);
        QCOMPARE(focused(), u"First"_s);
        press(Qt::Key_Backtab);
        QCOMPARE(focused(), u"an area"_s);
    }

    void aReturningFocusDoesNotScroll()
    {
        press(Qt::Key_Tab);
        press(Qt::Key_Tab);
        press(Qt::Key_Return);
        QVERIFY(m_view->isPopupOpen());
        m_view->root()->setProperty("contentY", 60); // the button is still visible
        press(Qt::Key_Escape);
        QTRY_COMPARE(focused(), u"Menu"_s);
        QCOMPARE(value("contentY"), 60);

        m_view->root()->setProperty("contentY", 300);
        QWindow other;
        other.show();
        other.requestActivate();
        QVERIFY(QTest::qWaitForWindowActive(&other, deadline));
        window().requestActivate();
        QVERIFY(QTest::qWaitForWindowActive(&window()));
        QCOMPARE(focused(), u"Menu"_s);
        QCOMPARE(value("contentY"), 300);
    }

    void aNewMessageIsScrolledIntoView()
    {
        m_view->root()->setProperty("isAnswered", true);
        QTRY_VERIFY(value("contentY") > 400);
        m_view->root()->setProperty("contentY", 0);
        m_view->rest();
        QCOMPARE(value("contentY"), 0); // the user can scroll away again
    }

    void aBusyFormKeepsItsScrollPosition()
    {
        press(Qt::Key_Tab);
        press(Qt::Key_Tab);
        press(Qt::Key_Tab);
        QCOMPARE(focused(), u"Last"_s);
        const qreal place = value("contentY");
        QVERIFY(place > 400);
        for (const bool isBusy : {true, false}) {
            m_view->root()->setProperty("isBusy", isBusy);
            QCOMPARE(value("contentY"), place);
        }
        QCOMPARE(focused(), u"Last"_s);
    }

    void aNewControlWithFocusIsScrolledIntoView()
    {
        QMetaObject::invokeMethod(m_view->root(), "add");
        QVERIFY(value("contentY") > 400);
    }

    void aMenuClosesWhenItsButtonIsScrolledAway()
    {
        m_view->click(u"Open"_s);
        QVERIFY(m_view->isPopupOpen());
        m_view->root()->setProperty("contentY", 300);
        QVERIFY(!m_view->isPopupOpen());
    }

    void onlyNavigationKeysShowTheFocusOfAList()
    {
        m_view = std::make_unique<ViewUnderTest>(QUrl(u"qrc:/lists/KeyboardListUnderTest.qml"_s));
        QVERIFY(m_view->isShown());
        m_view->click(u"Row 1"_s);
        press(Qt::Key_Escape);
        QVERIFY(!m_view->root()->property("focusShown").toBool());
        press(Qt::Key_Down);
        QVERIFY(m_view->root()->property("focusShown").toBool());
        QCOMPARE(focused(), u"Row 2"_s);
        // These leave the focus where it is.
        QTest::mouseClick(&window(), Qt::RightButton);
        QTRY_VERIFY(!m_view->root()->property("focusShown").toBool());
        press(Qt::Key_Up);
        QVERIFY(m_view->root()->property("focusShown").toBool());
        const std::unique_ptr<QPointingDevice> screen(QTest::createTouchDevice());
        QTest::touchEvent(&window(), screen.get()).press(0, {150, 290});
        QTest::touchEvent(&window(), screen.get()).release(0, {150, 290});
        QTRY_VERIFY(!m_view->root()->property("focusShown").toBool());
    }

private:
    QQuickWindow& window() const { return *m_view->root()->window(); }
    QString focused() const
    {
        const QVariant text = window().activeFocusItem()->property("text");
        return text.isValid() ? text.toString() : u"an area"_s;
    }
    qreal value(const char* name) const { return m_view->root()->property(name).toReal(); }
    void press(Qt::Key key) const { QTest::keyClick(&window(), key); }

    std::unique_ptr<ViewUnderTest> m_view;
};

QTEST_MAIN(ScrollAreaTest)
#include "scroll_area_test.moc"
