#include "core/ui/controls/accessible_items.h"
#include "heard_words.h"
#include "polish_texts.h"
#include "view_under_test.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QQmlProperty>
#include <QSignalSpy>

using namespace Qt::StringLiterals;

class FieldsTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void initTestCase() { installAccessibleItems(); }

    void init()
    {
        m_view = std::make_unique<ViewUnderTest>(QUrl(u"qrc:/forms/FieldsUnderTest.qml"_s));
        QVERIFY(m_view->isShown());
    }

    void cleanup() { m_view.reset(); }

    void anErrorIsShownInTheLanguageOfTheInterface()
    {
        focus("password");
        type(u"abc"_s);
        QCOMPARE(frameColor("password"), QColor(0xff, 0xdd, 0x00));
        press(Qt::Key_Return);
        QTRY_VERIFY(m_view->find(u"Password is too short"_s));
        QCOMPARE(frameColor("password"), QColor(0xff, 0xdd, 0x00));
        press(Qt::Key_Tab);
        press(Qt::Key_Tab);
        QCOMPARE(frameColor("password"), QColor(0xe3, 0x1f, 0x26));

        {
            const PolishTexts polish;
            m_view->retranslate();
            QVERIFY(m_view->find(u"Hasło jest za krótkie"_s));
        }
        focus("password");
        type(u"d"_s);
        QTRY_VERIFY(!m_view->find(u"Password is too short"_s));
        QCOMPARE(editor("password")->property("text").toString(), u"abcd"_s);
    }

    void aFieldKeepsTheFocusWhileItIsClicked()
    {
        QQuickWindow* window = m_view->root()->window();
        const auto place = [this](const char* name, int x) {
            return field(name)->mapToScene(QPointF(x, 14)).toPoint(); // at the height of the label
        };
        QTest::mouseClick(window, Qt::LeftButton, {}, place("password", 292) + QPoint(0, 20));
        type(u"abcdefgh"_s);
        QCOMPARE(editor("password")->property("displayText").toString(), u"abcdefgh"_s);

        QTest::mousePress(window, Qt::LeftButton, {}, place("password", 20));
        QVERIFY(editor("password")->hasActiveFocus());
        for (int x = 25; x <= 250; x += 25)
            QTest::mouseMove(window, place("password", x));
        QTest::mouseRelease(window, Qt::LeftButton, {}, place("password", 250));
        QCOMPARE(editor("password")->property("selectedText").toString(), u"abcdefgh"_s);

        QTest::mousePress(window, Qt::LeftButton, {}, place("search", 100));
        QVERIFY(!editor("password")->hasActiveFocus());
        QTest::mouseRelease(window, Qt::LeftButton, {}, place("search", 100));
        QVERIFY(editor("search")->hasActiveFocus());

        QTest::mouseClick(window, Qt::LeftButton, {}, {390, 790}); // outside all fields
        QVERIFY(!editor("search")->hasActiveFocus());
        press(Qt::Key_Tab);
        QVERIFY(editor("search")->hasActiveFocus());
    }

    void aClickHidesTheFocusFrame()
    {
        focus("code");
        press(Qt::Key_Tab);
        QQuickItem* checkbox = m_view->root()->window()->activeFocusItem();
        const auto showsFocusAfterAMenu = [&] {
            checkbox->setFocus(false, Qt::PopupFocusReason);
            checkbox->forceActiveFocus(Qt::PopupFocusReason);
            return checkbox->property("visualFocus").toBool();
        };
        QVERIFY(showsFocusAfterAMenu());
        QTest::mouseClick(m_view->root()->window(), Qt::LeftButton, {}, {390, 790});
        QVERIFY(!checkbox->property("visualFocus").toBool());
        QVERIFY(!showsFocusAfterAMenu());
        press(Qt::Key_Space);
        QCOMPARE(log(), QVariantList{true});
    }

    void onlyTheOwnersChangesReplaceTheText()
    {
        focus("password");
        type(u"abcd"_s);
        press(Qt::Key_Left);
        press(Qt::Key_Left);
        type(u"x"_s);
        QCOMPARE(editor("password")->property("text").toString(), u"abxcd"_s);
        QCOMPARE(editor("password")->property("cursorPosition").toInt(), 3);

        QObject* cubit = qvariant_cast<QObject*>(m_view->root()->property("cubit"));
        QMetaObject::invokeMethod(cubit, "setPassword", Q_ARG(QString, u"12345678"_s));
        QCOMPARE(editor("password")->property("text").toString(), u"12345678"_s);
        QCOMPARE(editor("password")->property("cursorPosition").toInt(), 3);
    }

    void anOptionIsChosenByKeyboard()
    {
        focus("city");
        press(Qt::Key_Return); // nothing is highlighted yet
        for (const int expected : {0, 1, 2, 0}) {
            press(Qt::Key_Down);
            QCOMPARE(field("city")->property("highlightedIndex").toInt(), expected);
        }
        press(Qt::Key_Up);
        press(Qt::Key_Return);
        QCOMPARE(editor("city")->property("text").toString(), u"Łódź"_s);
        QCOMPARE(log(), QVariantList{u"Łódź"_s});
        QTRY_VERIFY(editor("search")->hasActiveFocus());
    }

    void aLetterFindsTheNextOptionOfAChoice()
    {
        const auto text = [this] { return editor("language")->property("text").toString(); };
        focus("language");
        type(u"pp"_s);
        press(Qt::Key_Return);
        QCOMPARE(text(), u"Português"_s);
        type(u"c"_s); // "Choose" clears the selection
        press(Qt::Key_Return);
        QCOMPARE(text(), QString());
    }

    void anOptionIsChosenWithTheMouse()
    {
        focus("city");
        QSignalSpy frames(m_view->root()->window(), &QQuickWindow::frameSwapped);
        QVERIFY(frames.wait(deadline)); // a frame with the list
        const QPointF secondOption(100, 68 + 4 + 68 + 34);
        const QPoint place = field("city")->mapToScene(secondOption).toPoint();
        QTest::mouseClick(m_view->root()->window(), Qt::LeftButton, {}, place);
        QCOMPARE(editor("city")->property("text").toString(), u"Kraków"_s);
        QCOMPARE(log(), QVariantList{u"Kraków"_s});
    }

    void aSearchIsClearedByItsButton()
    {
        focus("search");
        type(u"anna"_s);
        press(Qt::Key_Tab);
        press(Qt::Key_Space);
        QCOMPARE(editor("search")->property("text").toString(), QString());
        QCOMPARE(log(), QVariantList{u"cleared"_s});
        QVERIFY(editor("search")->hasActiveFocus());
        press(Qt::Key_Z, Qt::ControlModifier);
        QCOMPARE(editor("search")->property("text").toString(), u"anna"_s);
    }

    void aCodeIsCompleteWithItsSixthDigit()
    {
        focus("code");
        type(u"12a"_s);
        QCOMPARE(editor("code")->property("text").toString(), u"12"_s);
        QGuiApplication::clipboard()->setText(u"34 5-67"_s);
        press(Qt::Key_V, Qt::ControlModifier);
        QCOMPARE(log(), QVariantList{u"123456"_s});
        type(u"7"_s); // ignored, because the code is complete
        QCOMPARE(log().size(), 1);
    }

    void theNextDigitsReplaceAWrongCode()
    {
        focus("code");
        type(u"123456"_s);
        press(Qt::Key_Tab); // to the next control, as when a button sends the code
        field("code")->setProperty("errorText", u"Invalid code"_s);
        type(u"78"_s);
        QCOMPARE(editor("code")->property("text").toString(), u"78"_s);
    }

    void aLongTextShowsItsBeginningUntilItIsEdited()
    {
        field("search")->setProperty("text", u"a word "_s.repeated(20));
        const auto look = [this] {
            const QQuickItem* item = field("search");
            const QRectF begin = item->mapRectToScene({0, 0, 100, item->height()});
            return item->window()->grabWindow().copy(begin.toRect());
        };
        const QImage untouched = look();
        focus("search");
        QVERIFY(look() != untouched);
        press(Qt::Key_Tab);
        press(Qt::Key_Tab); // past the clear button
        QTRY_COMPARE(look(), untouched);
    }

    void aPastedPasswordHasNoLineBreak()
    {
        focus("password");
        QGuiApplication::clipboard()->setText(u" a b\r\n"_s);
        press(Qt::Key_V, Qt::ControlModifier);
        QCOMPARE(editor("password")->property("text").toString(), u" a b"_s);
    }

    void aFormattedTextIsEditedLikeAnyOther()
    {
        focus("date");
        const auto shown = [this] { // with "|" as the cursor
            const QString text = editor("date")->property("text").toString();
            return QString(text).insert(editor("date")->property("cursorPosition").toInt(), u'|');
        };
        type(u"1a2b3"_s);
        QCOMPARE(shown(), u"12/3|"_s);
        press(Qt::Key_Home);
        press(Qt::Key_Right);
        type(u"x"_s);
        QCOMPARE(shown(), u"1|2/3"_s);
        type(u"0"_s);
        QCOMPARE(shown(), u"10|/23"_s);
        press(Qt::Key_Z, Qt::ControlModifier);
        QCOMPARE(shown(), u"1|2/3"_s);

        press(Qt::Key_End, Qt::ShiftModifier);
        QGuiApplication::clipboard()->setText(u"4 May 05"_s);
        press(Qt::Key_V, Qt::ControlModifier);
        QCOMPARE(shown(), u"14/05|"_s);
        press(Qt::Key_A, Qt::ControlModifier);
        press(Qt::Key_Backspace);
        QCOMPARE(shown(), u"|"_s);

        QInputMethodEvent composing(u"3"_s, {});
        QGuiApplication::sendEvent(editor("date"), &composing);
        QInputMethodEvent committing;
        committing.setCommitString(u"31x1"_s);
        QGuiApplication::sendEvent(editor("date"), &committing);
        QCOMPARE(shown(), u"31/1|"_s);
    }

    void anEmojiOfSeveralCharactersIsRemovedAtOnce()
    {
        focus("search");
        QGuiApplication::clipboard()->setText(u"a👨‍👩‍👧🇵🇱🇩🇪"_s);
        press(Qt::Key_V, Qt::ControlModifier);
        for (const QString& left :
            {u"a👨‍👩‍👧🇵🇱"_s, u"a👨‍👩‍👧"_s, u"a"_s, QString()}) {
            press(Qt::Key_Backspace);
            QCOMPARE(editor("search")->property("text").toString(), left);
        }
    }

    void screenReadersReadRemovedCharacters()
    {
        const HeardWords heard;
        focus("search");
        type(u"abcd"_s);
        press(Qt::Key_Backspace);
        QTRY_COMPARE(heard.all(), QStringList{u"d"_s});
        press(Qt::Key_Home);
        press(Qt::Key_Delete);
        QTRY_COMPARE(heard.all().constLast(), u"a"_s);
        focus("password");
        type(u"abc"_s);
        press(Qt::Key_Backspace);
        QTRY_COMPARE(heard.all().constLast(), u"*"_s);
    }

    void screenReadersReadErrorsAndSuggestions()
    {
        const HeardWords heard;
        focus("password");
        type(u"abc"_s);
        press(Qt::Key_Return);
        QTRY_COMPARE(heard.all(), QStringList{u"Password is too short"_s});
        focus("city");
        press(Qt::Key_Down);
        QTRY_COMPARE(heard.all().constLast(), u"Gdańsk"_s);
        press(Qt::Key_Down);
        QTRY_COMPARE(heard.all().constLast(), u"Kraków"_s);
    }

    void theMenuOfAFieldEditsItsText()
    {
        focus("password");
        type(u"abcd"_s);
        press(Qt::Key_A, Qt::ControlModifier);
        press(Qt::Key_Menu);
        QVERIFY(!m_view->findInPopup(u"Cut"_s)->isEnabled()); // the password is hidden
        QVERIFY(!m_view->findInPopup(u"Copy"_s)->isEnabled());
        press(Qt::Key_Escape);

        field("password")->setProperty("isHidden", false);
        QTest::mouseClick(m_view->root()->window(), Qt::RightButton, {}, {40, 40});
        press(Qt::Key_Down);
        press(Qt::Key_Down);
        press(Qt::Key_Return);
        QCOMPARE(QGuiApplication::clipboard()->text(), u"abcd"_s);
        QVERIFY(editor("password")->hasActiveFocus());
        const auto password = [this] { return field("password")->property("text").toString(); };
        QCOMPARE(password(), QString());
        press(Qt::Key_F10, Qt::ShiftModifier);
        press(Qt::Key_Return); // undo
        QCOMPARE(password(), u"abcd"_s);
    }

    void arrowKeysSelectARadioButton()
    {
        const auto choose = [this](Qt::Key key) {
            press(key);
            return log().last();
        };
        field("radios")->childItems().first()->forceActiveFocus(Qt::TabFocusReason);
        QCOMPARE(choose(Qt::Key_Down), u"b"_s);
        QCOMPARE(choose(Qt::Key_Right), u"c"_s);
        QCOMPARE(choose(Qt::Key_Down), u"a"_s);
        QCOMPARE(choose(Qt::Key_Up), u"c"_s);
        QVERIFY(m_view->root()->window()->activeFocusItem()->property("isSelected").toBool());
    }

    void anEmojiIsInsertedBeforeTheSelection()
    {
        QQuickItem* message = field("message");
        const auto insert = [&](const QString& emoji) {
            QMetaObject::invokeMethod(
                field("emojis"), "insertEmojiAtCursor", Q_ARG(QString, emoji));
        };
        insert(u"😀"_s);
        QCOMPARE(message->property("text").toString(), u"😀Good morning"_s);
        QMetaObject::invokeMethod(message, "select", Q_ARG(int, 2), Q_ARG(int, 6));
        insert(u"👍"_s);
        QCOMPARE(message->property("text").toString(), u"😀👍Good morning"_s);
        QCOMPARE(log(), (QVariantList{2, 4}));
    }

    void anEmojiIsChosenByKeyboard()
    {
        field("grid")->forceActiveFocus(Qt::TabFocusReason);
        for (const Qt::Key key : {Qt::Key_Right, Qt::Key_End, Qt::Key_Home}) {
            press(key);
            press(Qt::Key_Return);
        }
        QCOMPARE(log(), (QVariantList{u"b"_s, u"e"_s, u"a"_s}));
    }

    void checkboxesAndRadioButtonsReportTheirNewValue()
    {
        focus("code");
        for (int i = 0; i < 6; ++i) {
            press(Qt::Key_Tab);
            press(Qt::Key_Space);
        }
        QCOMPARE(log(), (QVariantList{true, false, u"mixed"_s, false, u"b"_s}));
    }

private:
    QQuickItem* field(const char* name) const
    {
        return m_view->root()->findChild<QQuickItem*>(QString::fromLatin1(name));
    }

    QQuickItem* editor(const char* name) const
    {
        return qvariant_cast<QQuickItem*>(field(name)->property("editor"));
    }

    QColor frameColor(const char* name) const
    {
        QObject* box = qvariant_cast<QObject*>(field(name)->property("box"));
        return QQmlProperty::read(box, u"border.color"_s).value<QColor>();
    }

    QVariantList log() const { return m_view->root()->property("log").toList(); }

    void focus(const char* name) const { editor(name)->forceActiveFocus(Qt::TabFocusReason); }

    void press(Qt::Key key, Qt::KeyboardModifiers modifiers = {}) const
    {
        QTest::keyClick(m_view->root()->window(), key, modifiers);
    }

    void type(const QString& text) const
    {
        for (const QChar character : text)
            QTest::keyClick(m_view->root()->window(), character.toLatin1());
    }

    std::unique_ptr<ViewUnderTest> m_view;
};

QTEST_MAIN(FieldsTest)
#include "fields_test.moc"
