#include "view_under_test.h"

using namespace Qt::StringLiterals;

class ButtonsTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void buttonsWorkByMouseAndKeyboard()
    {
        ViewUnderTest view(QUrl(u"qrc:/buttons/ButtonsUnderTest.qml"_s));
        QVERIFY(view.isShown());
        view.click(u"Save"_s);
        QCOMPARE(clicks(view), 1);
        view.click(u"Without an action"_s);
        QCOMPARE(clicks(view), 1);

        press(view, Qt::Key_Space); // "Save" still has the focus
        QKeyEvent held(QEvent::KeyPress, Qt::Key_Return, Qt::NoModifier, u"\r"_s, true);
        QCoreApplication::sendEvent(view.root()->window(), &held);
        QCOMPARE(clicks(view), 2);
        press(view, Qt::Key_Tab); // skips the disabled button
        press(view, Qt::Key_Return);
        QCOMPARE(clicks(view), 3);
        press(view, Qt::Key_Tab);
        press(view, Qt::Key_Return);
        QCOMPARE(view.root()->property("followed").toString(), u"terms"_s);
    }

    void aLoadingButtonIgnoresClicks()
    {
        ViewUnderTest view(QUrl(u"qrc:/buttons/ButtonsUnderTest.qml"_s), {{u"loading"_s, true}});
        QVERIFY(view.isShown());
        view.click(u"Save"_s);
        QCOMPARE(clicks(view), 0);
    }

    void valuesInTextsAreNotParsedAsTags()
    {
        ViewUnderTest view(QUrl(u"qrc:/buttons/ButtonsUnderTest.qml"_s));
        QVERIFY(view.isShown());
        const QString shown = u"Remove <b>&lt;bold&gt;Jan&lt;/bold&gt; &amp; %1</b>? "
                              "<a href='bold-link'><b>Terms</b></a> &lt;other&gt;"_s;
        const QQuickItem* label = view.find(shown);
        QVERIFY(label);
        QCOMPARE(label->parentItem()->property("plainText").toString(),
            u"Remove <bold>Jan</bold> & %1? Terms <other>"_s);
    }

    void aBoxGrowsWithItsText()
    {
        ViewUnderTest view(QUrl(u"qrc:/buttons/ButtonsUnderTest.qml"_s));
        QVERIFY(view.isShown());
        const QQuickItem* chip = view.find(u"A job title that needs two lines"_s);
        QVERIFY(chip);
        QCOMPARE(chip->height(), 2 * 16 + 2 * 4);
    }

private:
    static int clicks(const ViewUnderTest& view) { return view.root()->property("clicks").toInt(); }

    static void press(const ViewUnderTest& view, Qt::Key key)
    {
        QTest::keyClick(view.root()->window(), key);
    }
};

QTEST_MAIN(ButtonsTest)
#include "buttons_test.moc"
