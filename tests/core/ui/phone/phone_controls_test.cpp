#include "core/di/service_container.h"
#include "core/ui/pictures/image_crop_controller.h"
#include "fakes/fake_clock.h"
#include "view_under_test.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QPointingDevice>
#include <QRegularExpression>

using namespace Qt::StringLiterals;

static const bool isPhone = qputenv("QT_QUICK_CONTROLS_MOBILE", "1");

class PhoneControlsTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void initTestCase()
    {
        services().registerLazySingleton<Clock>(
            [](ServiceContainer&) { return std::make_shared<FakeClock>(); });
    }

    void cleanupTestCase() { services().clear(); }

    void init()
    {
        QTest::failOnWarning(QRegularExpression(u"."_s));
        m_view = std::make_unique<ViewUnderTest>(QUrl(u"qrc:/phone/PhoneUnderTest.qml"_s));
        QVERIFY(m_view->isShown());
    }

    void cleanup() { m_view.reset(); }

    void aMenuIsASheet()
    {
        m_view->click(u"..."_s);
        QTRY_VERIFY(m_view->findInPopup(u"Rename"_s));
        const QQuickItem* disabled = m_view->findInPopup(u"Remove"_s);
        QTRY_COMPARE(disabled->mapToScene({0, disabled->height()}).y(), 640. - 24);
        tapInPopup(u"Remove"_s);
        QVERIFY(m_view->isPopupOpen());
        tapInPopup(u"Rename"_s);
        QCOMPARE(chosen(), u"Rename"_s);
        QTRY_VERIFY(!m_view->isPopupOpen());
    }

    void aSheetWorksByKeyboard()
    {
        QQuickWindow* window = m_view->root()->window();
        QTest::keyClick(window, Qt::Key_Tab);
        QTest::keyClick(window, Qt::Key_Return);
        QTRY_VERIFY(m_view->findInPopup(u"Rename"_s));
        for (const Qt::Key key : {Qt::Key_Down, Qt::Key_Down, Qt::Key_Return})
            QTest::keyClick(window, key);
        QCOMPARE(chosen(), u"Rename"_s);
        QTRY_VERIFY(!m_view->isPopupOpen());
    }

    void theCurrentTextIsCopied()
    {
        m_view->click(u"A number"_s);
        QTRY_VERIFY(m_view->findInPopup(u"Copy"_s));
        m_view->root()->setProperty("value", u"after"_s);
        tapInPopup(u"Copy"_s);
        QCOMPARE(QGuiApplication::clipboard()->text(), u"after"_s);
    }

    void aSwipeAsksWhetherToRemoveTheRow_data()
    {
        QTest::addColumn<QPoint>("movement");
        QTest::addColumn<QString>("chosen");
        QTest::newRow("tapped") << QPoint(2, 2) << u"Row 1"_s;
        QTest::newRow("to its start") << QPoint(-200, 5) << u"remove 1"_s;
        QTest::newRow("not far enough") << QPoint(-80, 5) << QString();
        QTest::newRow("to its end") << QPoint(200, 5) << QString();
        QTest::newRow("with the list") << QPoint(5, -200) << QString();
    }

    void aSwipeAsksWhetherToRemoveTheRow()
    {
        QFETCH(QPoint, movement);
        drag({250, 170}, movement);
        QTEST(chosen(), "chosen");
        const auto* list = m_view->root()->findChild<QQuickItem*>(u"list"_s);
        QCOMPARE(list->property("contentY").toReal() > 0, movement.y() < 0);
        if (movement.y() >= 0 && !m_view->findInPopup(u"No"_s))
            QTRY_COMPARE(offset(), 0.);
    }

    void theRowSlidesBackAfterANo()
    {
        drag({250, 170}, {-200, 0});
        QTRY_COMPARE(offset(), -360.);
        m_view->rest();
        QCOMPARE(offset(), -360.);
        tapInPopup(u"No"_s);
        QTRY_COMPARE(offset(), 0.);
    }

    void textsCanBeScrolledAndCopied()
    {
        const auto* texts = m_view->root()->findChild<QQuickItem*>(u"texts"_s);
        drag({50, 560}, {0, -60});
        QTRY_VERIFY(texts->property("contentY").toReal() > 0);
        m_view->rest();
        QVERIFY(!m_view->isPopupOpen());

        QTest::touchEvent(m_view->root()->window(), m_screen.get()).press(0, {50, 530});
        QTRY_VERIFY(m_view->findInPopup(u"Copy"_s));
        QTest::touchEvent(m_view->root()->window(), m_screen.get()).release(0, {50, 530});
        tapInPopup(u"Copy"_s);
        QCOMPARE(QGuiApplication::clipboard()->text().count(u"A long text"_s), 20);
    }

    void aFieldGetsTheFocusByATapOnly()
    {
        m_view->root()->setProperty("shown", u"form"_s);
        const auto* form = m_view->root()->findChild<QQuickItem*>(u"form"_s);
        drag({180, 110}, {0, -20});
        QTRY_VERIFY(form->property("contentY").toReal() > 0);
        m_view->rest();
        QVERIFY(!isEditing());
        drag({180, 170}, {}); // on the second field, which is partly visible
        QTRY_VERIFY(isEditing());
        QTRY_COMPARE(form->property("contentY").toReal(), 36.);
    }

    // On some phones the on-screen keyboard reduces the height of the window.
    void theOnScreenKeyboardIsDetectedByTheWindowHeight()
    {
        QQuickWindow* window = m_view->root()->window();
        const auto isOpen = [&] { return m_view->root()->property("isKeyboardOpen").toBool(); };
        QVERIFY(!isOpen());
        drag({180, 430}, {});
        QTRY_VERIFY(isEditing());
        QVERIFY(!isOpen());
        window->resize(360, 400);
        QTRY_VERIFY(isOpen());
        window->resize(640, 200); // the phone is rotated
        QTRY_COMPARE(window->width(), 640);
        QVERIFY(isOpen());
        window->resize(640, 360);
        QTRY_VERIFY(!isOpen());

        // The window is higher than usual while a photo is shown in full screen.
        window->setWindowStates(Qt::WindowFullScreen);
        window->resize(640, 400);
        QTest::qWait(600);
        window->setWindowStates(Qt::WindowNoState);
        window->resize(640, 360);
        QTRY_COMPARE(window->height(), 360);
        QVERIFY(!isOpen());
    }

    void aLongPressSelectsTheWordBelowIt()
    {
        drag({180, 430}, {});
        QTRY_VERIFY(isEditing());
        QQuickItem* editor = m_view->root()->window()->activeFocusItem();
        editor->setProperty("text", u"Meet me at noon"_s);
        editor->setProperty("cursorPosition", 15);
        QRectF letter;
        QMetaObject::invokeMethod(
            editor, "positionToRectangle", Q_RETURN_ARG(QRectF, letter), Q_ARG(int, 6));
        longPress(*editor, letter.center());
        QCOMPARE(editor->property("selectedText"), u"me"_s);
        longPress(*editor, {editor->width() - 5, letter.center().y()}); // after the end of the text
        QCOMPARE(editor->property("selectedText"), u"me"_s);
    }

    void aLongPressBesideALineMovesTheCursorThere()
    {
        m_view->root()->setProperty("shown", u"lines"_s);
        auto* editor = qvariant_cast<QQuickItem*>(
            m_view->root()->findChild<QQuickItem*>(u"lines"_s)->property("editor"));
        editor->setProperty("text", u"Milk\nand bread"_s);
        editor->setProperty("cursorPosition", 14);
        longPress(*editor, {200, 10});
        QCOMPARE(editor->property("selectedText"), QString());
        QCOMPARE(editor->property("cursorPosition"), 4);
        longPress(*editor, {10, 10});
        QCOMPARE(editor->property("selectedText"), u"Milk"_s);
    }

    void nothingIsHoveredAfterATap()
    {
        drag({180, 110}, {});
        QTRY_COMPARE(chosen(), u"Row 0"_s);
        const QQuickItem* row = m_view->find(u"Row 0"_s);
        QVERIFY(!row->property("isTouched").toBool());
        QVERIFY(!row->property("hovered").toBool());
    }

    void twoFingersEnlargeACroppedPicture()
    {
        m_view->root()->setProperty("shown", u"crop"_s);
        auto* crop = m_view->root()->findChild<ImageCropController*>(u"crop"_s);
        crop->setPicture({.bytes = {}, .size = {3000, 2000}, .preview = {}});
        const qreal before = crop->pictureRect().width();
        QQuickWindow* window = m_view->root()->window();
        QTest::touchEvent(window, m_screen.get()).press(0, {160, 150});
        QTest::touchEvent(window, m_screen.get()).move(0, {160, 150}).press(1, {200, 150});
        for (int step = 1; step <= 10; ++step) {
            QTest::qWait(10);
            QTest::touchEvent(window, m_screen.get())
                .move(0, {160 - 5 * step, 150})
                .move(1, {200 + 5 * step, 150});
        }
        QTest::touchEvent(window, m_screen.get()).release(0, {110, 150}).release(1, {250, 150});
        QVERIFY(crop->pictureRect().width() > 1.5 * before);

        // One finger moves the picture instead of the page.
        const QPointF place = crop->pictureRect().topLeft();
        drag({180, 150}, {0, -40});
        drag({180, 150}, {30, 0});
        QVERIFY(crop->pictureRect().top() < place.y() - 50);
        QVERIFY(crop->pictureRect().left() > place.x() + 30);
    }

    // The on-screen keyboard closes when the field loses the focus.
    void aTapBesideAFieldRemovesItsFocus_data()
    {
        QTest::addColumn<QPoint>("place");
        QTest::newRow("beside everything") << QPoint(180, 600);
        QTest::newRow("on a row") << QPoint(180, 110);
    }

    void aTapBesideAFieldRemovesItsFocus()
    {
        QFETCH(QPoint, place);
        drag({180, 430}, {});
        QTRY_VERIFY(isEditing());
        drag(place, {});
        QTRY_VERIFY(!isEditing());
    }

private:
    void longPress(const QQuickItem& editor, QPointF place)
    {
        const QPoint finger = editor.mapToScene(place).toPoint();
        QTest::touchEvent(m_view->root()->window(), m_screen.get()).press(0, finger);
        QTRY_VERIFY(m_view->findInPopup(u"Paste"_s));
        QTest::touchEvent(m_view->root()->window(), m_screen.get()).release(0, finger);
        drag({180, 20}, {});
        QTRY_VERIFY(!m_view->isPopupOpen());
    }

    bool isEditing() const
    {
        const QQuickItem* item = m_view->root()->window()->activeFocusItem();
        return item && item->flags().testFlag(QQuickItem::ItemAcceptsInputMethod);
    }

    QString chosen() const { return m_view->root()->property("chosen").toString(); }

    qreal offset() const { return m_view->find(u"Row 1"_s)->parentItem()->x(); }

    void tapInPopup(const QString& text)
    {
        m_view->rest(); // until the popup has reached its place
        const QQuickItem* item = m_view->findInPopup(text);
        QVERIFY2(item, qPrintable(text));
        drag(item->mapToScene(item->boundingRect().center()).toPoint(), {});
    }

    // Drags a finger across the screen; without a movement, this is a tap.
    void drag(QPoint from, QPoint movement)
    {
        QQuickWindow* window = m_view->root()->window();
        QTest::touchEvent(window, m_screen.get()).press(0, from);
        for (int step = 1; step <= 10 && !movement.isNull(); ++step) {
            QTest::qWait(10);
            QTest::touchEvent(window, m_screen.get()).move(0, from + movement * step / 10);
        }
        QTest::touchEvent(window, m_screen.get()).release(0, from + movement);
    }

    const std::unique_ptr<QPointingDevice> m_screen{QTest::createTouchDevice()};
    std::unique_ptr<ViewUnderTest> m_view;
};

QTEST_MAIN(PhoneControlsTest)
#include "phone_controls_test.moc"
