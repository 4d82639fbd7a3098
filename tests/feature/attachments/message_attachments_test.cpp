#include "fakes/attachment_services.h"
#include "fakes/chat_session.h"
#include "fakes/fake_clock.h"
#include "fakes/opened_pages.h"
#include "feature/conversations/domain/attachment_links.h"
#include "view_under_test.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QSignalSpy>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

static const Interlocutor jan{u"67890"_s, InterlocutorType::user};

// The previews of attachments in a chat.
class MessageAttachmentsTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void init()
    {
        m_session = std::make_unique<ChatSession>();
        m_services = std::make_unique<AttachmentServices>(AttachmentServices::png({300, 200}));
    }
    void cleanup()
    {
        m_page.reset();
        m_session.reset();
        m_services.reset();
    }

    void fivePicturesAreShownInRowsOfThreeAndTwo()
    {
        receive(u"https://a.pl/1.png https://a.pl/2.png https://a.pl/3.png https://a.pl/4.png "
                "https://a.pl/5.png"_s);
        open();
        QTRY_VERIFY(tile(5));
        QTRY_VERIFY(placeOf(4).y() > placeOf(1).y());
        QTRY_COMPARE(placeOf(2).y(), placeOf(1).y());
        QTRY_COMPARE(placeOf(3).y(), placeOf(1).y());
        QTRY_COMPARE(placeOf(4).x(), placeOf(1).x());
        QTRY_COMPARE(placeOf(5).y(), placeOf(4).y());
        QCOMPARE(m_services->web->requests, 5);
        QVERIFY(!isTextShown());
    }

    void theLinkIsShownWhileTheServiceIsUnreachable()
    {
        m_services->web->isReachable = false;
        receive(u"https://a.pl/1.png"_s);
        open();
        QTRY_VERIFY(isTextShown());
        QVERIFY(!tile(1));
    }

    void failedPreviewsAreRequestedAgainWhenAChatIsOpened()
    {
        cleanup();
        const auto clock = std::make_shared<FakeClock>();
        services().substitute<Clock>(clock);
        init();
        m_services->web->hasPreviews = false;
        receive(u"https://a.pl/1.png"_s);
        open();
        const auto link = [&] {
            clock->advance(1s);
            return m_page->find(u"https://a.pl/1.png"_s);
        };
        QTRY_VERIFY(link());
        const auto comeBack = [&] {
            m_page->root()->setVisible(false);
            m_session->settle();
            m_page->root()->setVisible(true);
            clock->advance(1s);
            m_session->settle();
        };
        m_services->web->hasPreviews = true;
        comeBack(); // no other chat was open meanwhile
        QCOMPARE(m_services->web->requests, 1);
        QVERIFY(!tile(1));
        m_services->chat->set(jan);
        comeBack();
        QTRY_VERIFY(tile(1));
        QCOMPARE(m_services->web->requests, 2);
        m_services->chat->set(std::nullopt);
        comeBack();
        QCOMPARE(m_services->web->requests, 2);
    }

    void aMissingPictureIsRequestedAgainWhenAChatIsOpened()
    {
        m_services->host->status = 404;
        receive(u"https://a.pl/page.png"_s);
        open();
        const auto height = [&] { // of the title, or of the card with its picture
            const QQuickItem* page = m_page->find(u"page.png"_s);
            return page ? page->height() : 0;
        };
        QTRY_VERIFY(height() > 0 && height() < 50);
        m_services->host->status = 200;
        m_page->root()->setVisible(false);
        m_services->chat->set(jan);
        m_session->settle();
        m_page->root()->setVisible(true);
        QTRY_VERIFY(height() > 100);
    }

    void aSlowPictureIsShownAsAFile()
    {
        m_services->host->isSlow = true;
        receive(u"https://a.pl/1.png"_s);
        open();
        QTRY_VERIFY(m_page->find(u"PNG"_s));
        QVERIFY(!isTextShown());

        m_list->forceActiveFocus(Qt::BacktabFocusReason);
        QTRY_VERIFY(!m_services->host->waiting.empty());
        for (const auto& arrival : m_services->host->waiting)
            arrival.completeOnce(true);
        QTRY_VERIFY(tile(1));
        QTRY_COMPARE(focused(), tile(1));
    }

    // A card with the link replaces the text of the message.
    void aFileWithoutADownloadLinkOpensInTheBrowser()
    {
        const auto pages = std::make_shared<OpenedPages>();
        services().registerLazySingleton<ExternalUrlOpener>([=](auto&) { return pages; });
        m_services->web->hasPreviews = false;
        const QString link = u"https://a.pl/index.php?id=5"_s;
        receive(link);
        open();
        QTRY_VERIFY(m_page->find(link) && !isTextShown());
        m_page->rest();
        const QPointF place = m_page->find(link)->mapToScene({5, 5});
        QTest::mouseClick(m_list->window(), Qt::LeftButton, {}, place.toPoint());
        QCOMPARE(pages->opened, QList{QUrl(link)});
    }

    void theTitleOfAPageOpensIt()
    {
        const auto pages = std::make_shared<OpenedPages>();
        services().registerLazySingleton<ExternalUrlOpener>([=](auto&) { return pages; });
        m_services->host->status = 404; // so that the page has no picture
        const QString link = u"https://a.pl/page.png"_s;
        receive(u"look at "_s + link);
        open();
        const auto title = [this] { return m_page->find(u"page.png"_s); };
        QTRY_VERIFY(title());
        m_page->rest();
        // At this position, a button is still fading in at the first click.
        const QPoint place = title()->mapToScene({title()->width() - 20, 5}).toPoint();
        QGuiApplication::clipboard()->setText(u"kept"_s);
        QTest::mouseMove(m_list->window(), place);
        QTRY_VERIFY(m_page->find(u"Copy link"_s));
        QTest::mouseClick(m_list->window(), Qt::LeftButton, {}, place);
        QCOMPARE(pages->opened, QList{QUrl(link)});
        QCOMPARE(QGuiApplication::clipboard()->text(), u"kept"_s);
        m_page->rest();
        QTest::mouseClick(m_list->window(), Qt::LeftButton, {}, place);
        QCOMPARE(pages->opened.size(), 1);
        QCOMPARE(QGuiApplication::clipboard()->text(), link);

        title()->forceActiveFocus(Qt::TabFocusReason);
        press(Qt::Key_Return);
        QCOMPARE(pages->opened.size(), 2);
    }

    void onlyTheFirstLinksGetPreviews()
    {
        QStringList links;
        for (int i = 0; i < 1000; ++i)
            links.append(u"https://a.pl/%1.png"_s.arg(i));
        receive(links.join(u' '));
        open();
        QTRY_VERIFY(tile(49));
        QCOMPARE(m_services->web->requests, 50);
        QVERIFY(isTextShown());
    }

    // Pictures are loaded one after the other.
    void theNewestMessageStaysVisibleWhilePreviewsLoad()
    {
        for (int i = 0; i < 30; ++i)
            receive(i % 2 ? u"words"_s : u"https://a.pl/%1.png"_s.arg(i));
        receive(u"https://a.pl/31.png https://a.pl/32.png"_s);
        receive(u"look at https://a.pl/page1"_s);
        open();
        QTRY_VERIFY(m_page->find(u"page1"_s));
        QTRY_VERIFY(tile(28) && tile(32));
        QVERIFY(m_list->property("distanceToNewest").toReal() < 1);

        m_page->rest();
        const qreal before = m_list->property("contentHeight").toReal();
        m_page->root()->setVisible(false); // behind another page
        QTest::qWait(100);
        QCOMPARE(m_list->property("contentHeight").toReal(), before);
    }

    void picturesOpenByKeyboard()
    {
        receive(u"see https://a.pl/1.png https://a.pl/2.png"_s);
        open();
        QTRY_VERIFY(tile(2));
        QSignalSpy opened(navigator(), SIGNAL(chatDialogRequested(QString, QVariant, QVariant)));
        m_list->forceActiveFocus(Qt::TabFocusReason);
        QTRY_VERIFY(focused() != m_list);
        press(Qt::Key_Tab);
        QCOMPARE(focused(), tile(1));
        const qreal middle = tile(1)->height() / 2;
        QTRY_COMPARE(colorAt(tile(1), {middle, middle}), QColor(Qt::darkGreen));
        QVERIFY(
            colorAt(tile(1), {1, middle}) != QColor(Qt::darkGreen)); // covered by the focus frame
        press(Qt::Key_Tab);
        QCOMPARE(textOf(focused()), u"Download"_s);
        press(Qt::Key_Return);
        QCOMPARE(m_services->downloads->saved, QStringList{u"1.png"_s});
        QVERIFY(m_page->find(u"File has been saved"_s));
        press(Qt::Key_Tab);
        QCOMPARE(textOf(focused()), u"Copy link"_s);
        press(Qt::Key_Return);
        QCOMPARE(QGuiApplication::clipboard()->text(), u"https://a.pl/1.png"_s);
        QVERIFY(m_page->find(u"File has been copied"_s));
        press(Qt::Key_Tab);
        QCOMPARE(focused(), tile(2));
        press(Qt::Key_Return);
        QCOMPARE(opened.size(), 1);
        QCOMPARE(opened[0][0].toString(), u"imagePreview");
        QCOMPARE(opened[0][2].toMap()[u"peek"_s].value<Peek>().fileName, u"2.png");
        m_page->rest(); // until the first tile's buttons have faded
        press(Qt::Key_Backtab);
        QCOMPARE(focused(), tile(1));
        press(Qt::Key_Backtab);
        QCOMPARE(focused()->property("message").toString().left(3), u"see");
    }

    void keysReachMessagesWithoutText()
    {
        receive(u"https://a.pl/1.png"_s);
        receive(u"https://a.pl/2.png https://a.pl/3.png"_s);
        open();
        QTRY_COMPARE(m_list->property("count").toInt(), 2);
        m_list->forceActiveFocus(Qt::BacktabFocusReason); // before the pictures are loaded
        QTRY_VERIFY(tile(1) && tile(3));
        QTRY_COMPARE(focused(), tile(2));
        press(Qt::Key_Up);
        QCOMPARE(focused(), tile(1));
        press(Qt::Key_Down);
        QCOMPARE(focused(), tile(2));
        press(Qt::Key_Backtab);
        QVERIFY(!m_list->isAncestorOf(focused()));
        press(Qt::Key_Tab); // returns to the same message, not to the first one
        QTRY_COMPARE(focused(), tile(2));
        m_page->rest(); // until the buttons of the other message have faded
        for (int i = 0; i < 6; ++i)
            press(Qt::Key_Tab); // past both pictures and their buttons
        QVERIFY(!m_list->isAncestorOf(focused()));
        m_page->rest(); // until the button that had the focus is gone
        press(Qt::Key_Backtab);
        QTRY_COMPARE(focused(), tile(2));
    }

    void aClickBesideTheLargePictureClosesIt()
    {
        const QString address = u"https://a.pl/1.png"_s;
        m_page = std::make_unique<ViewUnderTest>(
            QUrl(u"qrc:/qt/qml/Orvo/Attachments/ImageViewerDialog.qml"_s),
            QVariantMap{
                {u"peek"_s, QVariant::fromValue(Peek{.imageUrl = address, .previewUrl = address})},
                {u"width"_s, 900}, {u"height"_s, 900}});
        QVERIFY(m_page->isShown());
        QSignalSpy closed(navigator(), SIGNAL(closeRequested(QQuickItem*)));
        const auto* viewed = m_page->root()->findChild<QQuickItem*>(u"viewedPicture"_s);
        QVERIFY(viewed);
        const auto* picture = viewed->property("picture").value<QQuickItem*>();
        // The picture is 852 wide and keeps its aspect ratio of 300:200.
        QTRY_COMPARE(picture->property("paintedRect").toRectF().height(), 568);
        const auto drag = [&](QPoint from, QPoint to) {
            QTest::mousePress(m_page->root()->window(), Qt::LeftButton, {}, from);
            QTest::mouseMove(m_page->root()->window(), to);
            QTest::mouseRelease(m_page->root()->window(), Qt::LeftButton, {}, to);
        };
        const QPoint beside(450, 100);
        const QPoint inside(450, 300);
        drag(inside, inside);
        drag(inside, beside);
        drag(beside, beside + QPoint(5, 0));
        QCOMPARE(closed.size(), 0);
        drag(beside, beside);
        QCOMPARE(closed.size(), 1);
    }

private:
    static QColor colorAt(const QQuickItem* tile, QPointF place)
    {
        return tile->window()->grabWindow().pixelColor(tile->mapToScene(place).toPoint());
    }

    void receive(const QString& text)
    {
        QList<MessageAttachment> attachments;
        for (const QString& word : text.split(u' ')) {
            if (word.startsWith(u"https:"))
                attachments.append(classifyAttachmentLink(word));
        }
        const int number = ++m_lastNumber;
        await(m_session->messages->storeArrivedMessages({IncomingChatMessage{
            {.interlocutor = jan,
                .text = text,
                .conversationId = u"c"_s,
                .messageId = QString::number(0x100000 + number, 16),
                .timestamp = QDateTime::fromSecsSinceEpoch(1'700'000'000 + number * 600),
                .attachments = attachments},
            jan.id}}));
    }

    void open()
    {
        m_page = std::make_unique<ViewUnderTest>(QUrl(u"qrc:/qt/qml/Orvo/Chat/ChatPage.qml"_s),
            QVariantMap{{u"interlocutor"_s, QVariant::fromValue(jan)}, {u"width"_s, 900},
                {u"height"_s, 700},
                {u"attachments"_s,
                    QUrl(u"qrc:/qt/qml/Orvo/Attachments/MessageAttachments.qml"_s)}});
        QVERIFY(m_page->isShown());
        m_list = m_page->root()->findChild<QQuickItem*>(u"chatMessages"_s);
        QVERIFY(m_list);
    }

    // Returns null while the picture is loading. After a second, a file is shown in its place.
    QQuickItem* tile(int number) const
    {
        QQuickItem* item = m_page->find(u"%1.png"_s.arg(number));
        const bool isPicture = item
            && QByteArrayView(item->metaObject()->className()).startsWith("ImageAttachmentTile");
        return isPicture ? item : nullptr;
    }
    QPointF placeOf(int number) const
    {
        const QQuickItem* shown = tile(number); // null while the list is laid out
        return shown ? shown->mapToScene({}) : QPointF(-1, -1);
    }

    bool isTextShown() const { return showsText(*m_list); }

    static bool showsText(const QQuickItem& item)
    {
        const QVariant message = item.property("message");
        return item.isVisible()
            && ((message.typeId() == QMetaType::QString && !message.toString().isEmpty())
                || std::ranges::any_of(
                    item.childItems(), [](const QQuickItem* child) { return showsText(*child); }));
    }

    static QString textOf(const QQuickItem* item) { return item->property("text").toString(); }
    QQuickItem* focused() const { return m_list->window()->activeFocusItem(); }
    void press(Qt::Key key) const { QTest::keyClick(m_list->window(), key); }

    QObject* navigator() const { return navigatorOf(qmlEngine(m_page->root())); }

    std::unique_ptr<ChatSession> m_session;
    std::unique_ptr<AttachmentServices> m_services;
    std::unique_ptr<ViewUnderTest> m_page;
    QQuickItem* m_list = nullptr;
    int m_lastNumber = 0;
};

QTEST_MAIN(MessageAttachmentsTest)
#include "message_attachments_test.moc"
