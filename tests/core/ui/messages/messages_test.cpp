#include "core/di/service_container.h"
#include "fakes/opened_pages.h"
#include "view_under_test.h"

#include <QClipboard>
#include <QGuiApplication>

using namespace Qt::StringLiterals;

class MessagesTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void init()
    {
        m_pages = std::make_shared<OpenedPages>();
        services().registerLazySingleton<ExternalUrlOpener>(
            [pages = m_pages](ServiceContainer&) { return pages; });
    }

    void cleanup() { services().clear(); }

    void aCopyContainsTheCodesOfEmoticons()
    {
        const QString message = u"hej:) https://example.com/a:)b\n<b>:):)</b> <LOL><lol>"_s;
        ViewUnderTest view(m_view, {{u"message"_s, message}});
        QVERIFY(view.isShown());
        QWindow* window = view.root()->window();
        QTest::keySequence(window, QKeySequence::SelectAll);
        QTest::keySequence(window, QKeySequence::Copy);
        QCOMPARE(QGuiApplication::clipboard()->text(), message);

        QTest::keyClick(window, Qt::Key_Home, Qt::ControlModifier);
        for (int i = 0; i < 4; ++i)
            QTest::keyClick(window, Qt::Key_Right, Qt::ShiftModifier);
        QTest::keySequence(window, QKeySequence::Copy);
        QCOMPARE(QGuiApplication::clipboard()->text(), u"hej:)"_s);
    }

    void theColumnsOfPastedRowsAreAligned()
    {
        const QString message = u"Ann\t1\tX\nAleksandra Nowakowska\t2\tY\n\t3\tZ"_s;
        ViewUnderTest view(m_view, {{u"message"_s, message}});
        QVERIFY(view.isShown());
        const auto left = [&](QChar cell) {
            QRectF place;
            const int position = int(message.indexOf(cell));
            QMetaObject::invokeMethod(view.root()->childItems().first(), "positionToRectangle",
                Q_RETURN_ARG(QRectF, place), Q_ARG(int, position));
            return place.x();
        };
        QVERIFY(left(u'2') > 80);
        QCOMPARE(left(u'1'), left(u'2'));
        QCOMPARE(left(u'3'), left(u'2'));
        QCOMPARE(left(u'X'), left(u'Y'));
        QVERIFY(left(u'X') > left(u'1'));
    }

    void aWideTableHasNarrowerColumns_data()
    {
        QTest::addColumn<int>("width");
        QTest::addColumn<QList<int>>(
            "cells"); // the x coordinates of the second and third cell in the first row
        QTest::newRow("wide columns") << 400 << QList{160, 240};
        QTest::newRow("narrow columns") << 250 << QList{144, 208};
        QTest::newRow("none") << 130 << QList{36, 54};
    }

    void aWideTableHasNarrowerColumns()
    {
        QFETCH(int, width);
        const QString message = u"Jan\t1\tX\nMaria Nowakowska\t12345\tY"_s;
        ViewUnderTest view(m_view, {{u"message"_s, message}});
        QVERIFY(view.isShown());
        view.root()->setWidth(width);
        const auto left = [&](QChar cell) {
            QRectF place;
            const int position = int(message.indexOf(cell));
            QMetaObject::invokeMethod(view.root()->childItems().first(), "positionToRectangle",
                Q_RETURN_ARG(QRectF, place), Q_ARG(int, position));
            return int(place.x());
        };
        QTEST((QList{left(u'1'), left(u'X')}), "cells");
    }

    void aMissingPictureDoesNotHideItsLine()
    {
        ViewUnderTest view(m_view);
        QVERIFY(view.isShown());
        const auto shown = [&](const QString& message) {
            view.root()->setProperty("message", message);
            return view.root()->window()->grabWindow().copy(0, 0, 300, 20);
        };
        QVERIFY(shown(u"abc\ufffcdef"_s) != shown(u" "_s));
    }

    void linksOpenByMouseAndKeyboard()
    {
        ViewUnderTest view(m_view, {{u"message"_s, u"www.example.com/a <b>"_s}});
        QVERIFY(view.isShown());
        QWindow* window = view.root()->window();
        QTest::mouseClick(window, Qt::LeftButton, {}, {30, 12});
        QCOMPARE(m_pages->opened, QList{QUrl(u"https://www.example.com/a"_s)});
        QTest::keyClick(window, Qt::Key_Return); // the user goes on writing
        QCOMPARE(m_pages->opened.size(), 1);

        QTest::keyClick(window, Qt::Key_End);
        QTest::keyClick(window, Qt::Key_Return);
        QCOMPARE(m_pages->opened.size(), 1);
        QTest::keyClick(window, Qt::Key_Home);
        QTest::keyClick(window, Qt::Key_Return);
        QCOMPARE(m_pages->opened.size(), 2);
    }

    void aLongTextIsShownInParts()
    {
        const QString message = QString(9'999, u'a') + u"😀"_s + QString(5'000, u'b');
        ViewUnderTest view(m_view, {{u"message"_s, message}});
        QVERIFY(view.isShown());
        QWindow* window = view.root()->window();
        const auto copied = [&] {
            QTest::keySequence(window, QKeySequence::SelectAll);
            QTest::keySequence(window, QKeySequence::Copy);
            return QGuiApplication::clipboard()->text();
        };
        const auto shown = [&] { return view.root()->property("shownLength").toInt(); };
        const int more = int(u"… Show more"_s.size());
        QCOMPARE(copied(), message); // including the part that isn't shown
        QCOMPARE(shown(), 9'999 + more);
        QTest::keyClick(window, Qt::Key_End, Qt::ControlModifier);
        QTest::keyClick(window, Qt::Key_Return);
        QCOMPARE(copied(), message);
        QCOMPARE(shown(), message.size());

        view.root()->setProperty("message", u"from Windows\r\n"_s.repeated(1'000));
        QCOMPARE(copied(), u"from Windows\n"_s.repeated(1'000));

        view.root()->setProperty("message", QString(1'000'000, u'\n'));
        QVERIFY(shown() < 1'000);
        view.root()->setProperty("message", u"\t"_s.repeated(10'000));
        QCOMPARE(shown(), 1'000 + more);
        const QString table = (u"Kowalski\t"_s.repeated(7) + u"Nowak\n"_s).repeated(50);
        view.root()->setProperty("message", table);
        QCOMPARE(shown(), table.size());
        view.root()->setProperty("message", u"😀"_s.repeated(2'000));
        QCOMPARE(shown(), 400 + more);
    }

    void noLinkIsCut()
    {
        const QString text = u"a"_s.repeated(9'980) + u' ';
        ViewUnderTest view(m_view, {{u"message"_s, text + u"https://example.com/account/12345"_s}});
        QVERIFY(view.isShown());
        const auto shown = [&] {
            return view.root()->property("shownLength").toInt() - int(u"… Show more"_s.size());
        };
        QCOMPARE(shown(), text.size());
        view.root()->setProperty("message", text + u"https://a.pl/1 <lol>"_s);
        QCOMPARE(shown(), text.size() + u"https://a.pl/1 "_s.size());
        view.root()->setProperty("message", u"https://example.com/"_s + u"a"_s.repeated(20'000));
        QCOMPARE(shown(), 10'000);
    }

    void aPreviewShowsTheMatchOfASearch()
    {
        const QString beginning = u"Long ago, "_s.repeated(50);
        ViewUnderTest view(m_view, {{u"message"_s, beginning + u"Koń :) "_s + beginning}});
        QVERIFY(view.isShown());
        const auto shown = [&] { return view.root()->property("shownPreview").toString(); };
        QVERIFY(shown().startsWith(u"Me: Long ago"_s));
        view.root()->setProperty("pattern", u"kon :)"_s);
        QVERIFY2(shown().startsWith(u"Me: ..."_s + beginning.right(50) + u"Koń \ufffc"_s),
            qPrintable(shown()));
        QVERIFY(shown().endsWith(u'\u2026'));
    }

private:
    const QUrl m_view{u"qrc:/messages/MessagesUnderTest.qml"_s};
    std::shared_ptr<OpenedPages> m_pages;
};

QTEST_MAIN(MessagesTest)
#include "messages_test.moc"
