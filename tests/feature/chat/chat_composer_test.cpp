#include "core/di/service_container.h"
#include "core/platform/files/file_picker_service.h"
#include "core/ui/l10n/spell_dictionary.h"
#include "core/ui/l10n/stored_language_repository.h"
#include "fakes/fake_clock.h"
#include "fakes/memory_stores.h"
#include "fakes/settle.h"
#include "feature/attachments/domain/attachment_uploads.h"
#include "feature/attachments/domain/clipboard_content.h"
#include "feature/attachments/domain/transfer_states.h"
#include "feature/chat/presentation/emoji_picker_cubit.h"
#include "feature/conversations/domain/pending_texts.h"
#include "feature/conversations/infrastructure/chats/pending_text_rows.h"
#include "view_under_test.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QMimeData>
#include <QRegularExpression>
#include <QSemaphore>
#include <QTemporaryDir>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

static const Interlocutor anna{.id = u"100"_s};
static const Interlocutor piotr{.id = u"200"_s};

struct WrittenTexts : PendingTexts {
    void sendTextMessage(const Interlocutor& interlocutor, const QString& text) override
    {
        sent.append(interlocutor.id + u": "_s + text);
    }
    std::vector<PendingText> pendingMessagesOf(const Interlocutor&) const override { return {}; }

    QStringList sent;
};

struct SentFiles : AttachmentUploadService {
    Task<bool> uploadAndSendAttachment(PlatformAbstractFile file, Interlocutor chat) override
    {
        sent.append(chat.id + u": "_s + file.name);
        co_return co_await isArrived;
    }

    QStringList sent;
    Promise<bool> isArrived;
};

class ChatComposerTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void init()
    {
        m_database = await(LocalDatabase::open({}, {}));
        m_drafts = std::make_shared<MessageDraftRepository>(m_database);
        m_texts = std::make_shared<WrittenTexts>();
        m_clock = std::make_shared<FakeClock>();
        services().registerLazySingleton<Clock>([this](ServiceContainer&) { return m_clock; });
        services().registerLazySingleton<MessageDraftRepository>(
            [this](ServiceContainer&) { return m_drafts; });
        services().registerLazySingleton<LocalDatabase>(
            [this](ServiceContainer&) { return m_database; });
        services().registerLazySingleton<PreferencesStore, MemoryPreferencesStore>();
        services().registerLazySingleton<LanguageRepository, StoredLanguageRepository>();
        services().registerLazySingleton<SpellDictionary, SpellDictionary>();
        services().registerLazySingleton<PendingTexts>(
            [this](ServiceContainer&) { return m_texts; });
        m_files = std::make_shared<SentFiles>();
        services().registerLazySingleton<AttachmentUploadService>(
            [this](ServiceContainer&) { return m_files; });
        services().registerLazySingleton<TransferStates, TransferStates>();
        services().registerLazySingleton<FilePickerService, FilePickerService>();
        m_view = std::make_unique<ViewUnderTest>(QUrl(u"qrc:/ComposerUnderTest.qml"_s));
        QVERIFY(m_view->isShown());
        open(anna);
    }

    void cleanup()
    {
        m_view.reset();
        m_files->isArrived.completeOnce(true);
        services().clear();
        await(m_database->close());
    }

    void enterSendsWhatIsWritten()
    {
        type(u"  Ala"_s);
        QTest::keyClick(window(), Qt::Key_Return, Qt::ShiftModifier);
        type(u"ma kota  "_s);
        QTest::keyClick(window(), Qt::Key_Return);
        QCOMPARE(m_texts->sent, QStringList{u"100: Ala\nma kota"_s});
        QCOMPARE(text(), QString());

        type(u"  "_s);
        QTest::keyClick(window(), Qt::Key_Enter, Qt::KeypadModifier);
        QCOMPARE(text(), u"  "_s);
        type(u"a"_s);
        QTest::keyClick(window(), Qt::Key_Left);
        QTest::keyClick(window(), Qt::Key_Return, Qt::ControlModifier);
        type(u"b"_s);
        QCOMPARE(text(), u"  \nba"_s);
        m_view->click(u"Send"_s);
        QCOMPARE(m_texts->sent.last(), u"100: ba"_s);
        type(u"next"_s); // the focus has stayed in the field
        QCOMPARE(text(), u"next"_s);
    }

    void aPhoneOffersToSendAWordThatIsBeingComposed()
    {
        m_view->root()->setProperty("composer", u"MobileChatComposer"_s);
        open(piotr);
        QVERIFY(!m_view->find(u"Send"_s));
        QInputMethodEvent composing(u"Ala"_s, {});
        QCoreApplication::sendEvent(editor(), &composing);
        QVERIFY(m_view->find(u"Send"_s));
        const QVariant tint = m_view->find(u"Send"_s)->property("tint");
        QInputMethodEvent written;
        written.setCommitString(u"Ala"_s);
        QCoreApplication::sendEvent(editor(), &written);
        QCOMPARE(m_view->find(u"Send"_s)->property("tint"), tint);
    }

    void eachChatKeepsItsOwnDraft()
    {
        type(u"for Anna"_s);
        open(piotr);
        QCOMPARE(text(), QString());
        type(u"for Piotr"_s);
        open(anna);
        QTRY_COMPARE(text(), u"for Anna"_s);
        type(u"!"_s);
        QCOMPARE(text(), u"for Anna!"_s);

        QTest::keyClick(window(), Qt::Key_Return);
        open(piotr);
        QTRY_COMPARE(text(), u"for Piotr"_s);
        QCOMPARE(await(m_drafts->loadDraft(anna)), QString());
    }

    // The page that covered the chat may have shown the same chat and changed its draft.
    void aCoveredChatShowsTheNewestDraftWhenItReturns()
    {
        type(u"old"_s);
        m_view->root()->setProperty("isChatVisible", false);
        QCOMPARE(await(m_drafts->loadDraft(anna)), u"old"_s);
        await(m_drafts->saveDraft(anna, u"new"_s));
        m_view->root()->setProperty("isChatVisible", true);
        QTRY_COMPARE(text(), u"new"_s);
    }

    void aTextSentBeforeTheDraftIsLoadedKeepsTheDraft()
    {
        await(m_drafts->saveDraft(piotr, u"kept"_s));
        QSemaphore gate;
        const auto busy = m_database->read([&](SqlConnection&) { return gate.acquire(), 0; });
        open(piotr);
        type(u"quick"_s);
        QTest::keyClick(window(), Qt::Key_Return);
        QCOMPARE(m_texts->sent, QStringList{u"200: quick"_s});
        gate.release();
        QTRY_COMPARE(text(), u"kept"_s);
        open(anna);
        QCOMPARE(await(m_drafts->loadDraft(piotr)), u"kept"_s);
    }

    void emoticonsCanBeChosenWithTheKeyboard()
    {
        type(u"Hej"_s);
        QTest::keyClick(window(), Qt::Key_Tab);
        QTest::keyClick(window(), Qt::Key_Return);
        QTest::keyClick(window(), Qt::Key_Down);
        QTest::keyClick(window(), Qt::Key_Return);
        QCOMPARE(text(), u"Hej:)"_s);

        m_view->click(u"Emoji"_s);
        type(u"LOL"_s);
        QTest::keyClick(window(), Qt::Key_Down);
        QTest::keyClick(window(), Qt::Key_Right);
        QTest::keyClick(window(), Qt::Key_Return);
        QCOMPARE(text(), u"Hej:)<lol2>"_s);

        EmojiPickerCubit picker;
        QTRY_COMPARE(codes(picker.recent()), (QStringList{u"<lol2>"_s, u":)"_s}));
        m_view->click(u"Emoji"_s);
        QTRY_VERIFY(m_view->findInPopup(u"Recently used"_s));
        m_view->rest();
        for (const Qt::Key key : {Qt::Key_Down, Qt::Key_Down, Qt::Key_Up, Qt::Key_Return})
            QTest::keyClick(window(), key);
        QCOMPARE(text(), u"Hej:)<lol2><lol2>"_s);

        QCOMPARE(picker.emojis()->rowCount(), 193);
        picker.search(u"zalamka"_s);
        QCOMPARE(codes(picker.emojis()), QStringList{u"<załamka>"_s});
        picker.select(u":)"_s);
        picker.select(u":)"_s);
        QTRY_COMPARE(codes(picker.recent()), (QStringList{u":)"_s, u"<lol2>"_s}));
        const auto count = await(m_database->read([](SqlConnection& connection) {
            return connection.first<qint64>(
                "SELECT count FROM recent_emoji_entity WHERE name = ':)'");
        }));
        QCOMPARE(count, 3);
    }

    void aDraftIsStoredWhileItIsTyped()
    {
        type(u"Zażółć"_s);
        const auto stored = [this] {
            m_clock->advance(500ms);
            return await(m_drafts->loadDraft(anna));
        };
        QTRY_COMPARE(stored(), u"Zażółć"_s);
    }

    void refusedTextsReturnToTheirChat()
    {
        type(u"typed since"_s);
        refuse({anna, u"first"_s, QDateTime::fromSecsSinceEpoch(1), true});
        QTRY_COMPARE(textAfterPause(), u"first\ntyped since"_s);
        QCOMPARE(dialogs(), QVariantList{u"interlocutorNotReceivingMessagesDialog 100 true"_s});
        type(u"!"_s);
        QCOMPARE(text(), u"first\ntyped since!"_s);

        // Refused texts return only while their chat is visible, and only once.
        m_view->root()->setProperty("isChatVisible", false);
        refuse({anna, u"second"_s, QDateTime::fromSecsSinceEpoch(2)});
        refuse({piotr, u"third"_s, QDateTime::fromSecsSinceEpoch(3)});
        settle(*m_database);
        m_clock->advance(1s);
        QCOMPARE(dialogs().size(), 1);
        m_view->root()->setProperty("isChatVisible", true);
        QTRY_COMPARE(textAfterPause(), u"second\nfirst\ntyped since!"_s);
        open(piotr);
        QTRY_COMPARE(textAfterPause(), u"third"_s);
        open(anna);
        QTRY_COMPARE(textAfterPause(), u"second\nfirst\ntyped since!"_s);
        QCOMPARE(dialogs().size(), 3);
    }

    void refusedTextsWaitUntilTheUserPauses()
    {
        type(u"go"_s);
        refuse({anna, u"first"_s, QDateTime::fromSecsSinceEpoch(1)});
        settle(*m_database);
        m_clock->advance(900ms);
        type(u"ing "_s);
        refuse({anna, u"second"_s, QDateTime::fromSecsSinceEpoch(2)});
        settle(*m_database);
        m_clock->advance(900ms);
        type(u"on"_s);
        m_clock->advance(900ms);
        QCOMPARE(text(), u"going on"_s);
        QTRY_COMPARE(textAfterPause(), u"first\nsecond\ngoing on"_s);
        QCOMPARE(dialogs().size(), 1);
    }

    void aPastedTextIsPlain()
    {
        paste([](QMimeData& data) {
            data.setHtml(u"<b>bold</b><img src='http://pics.test/a.png'>"_s);
            data.setText(u"<b>bold</b>"_s);
        });
        QCOMPARE(text(), u"<b>bold</b>"_s);
    }

    void nonBreakingSpacesAreKept()
    {
        const QString price = u"10\u00a0000\u202fzł"_s;
        paste([&](QMimeData& data) { data.setText(price + u"\n2\u00a0m"_s); });
        QTest::keySequence(window(), QKeySequence::SelectAll);
        QTest::keySequence(window(), QKeySequence::Cut);
        QCOMPARE(text(), QString());
        QCOMPARE(QGuiApplication::clipboard()->text(), price + u"\n2\u00a0m"_s);
        QTest::keySequence(window(), QKeySequence::Paste);
        open(piotr);
        QCOMPARE(await(m_drafts->loadDraft(anna)), price + u"\n2\u00a0m"_s);
        open(anna);
        QTRY_VERIFY(!text().isEmpty());
        QTest::keyClick(window(), Qt::Key_Return);
        QCOMPARE(m_texts->sent, QStringList{u"100: "_s + price + u"\n2\u00a0m"_s});
    }

    // The editor would freeze the window.
    void aLongTextIsSentWithoutBeingEdited()
    {
        const QString log = u"Zażółć 😀\n"_s.repeated(20'000);
        type(u"See: "_s);
        paste([&](QMimeData& data) { data.setText(log); });
        QVERIFY(text().startsWith(u"See: Zażółć 😀\n"_s));
        QVERIFY(text().size() < 2'000);
        type(u"!"_s);
        QTest::keySequence(window(), QKeySequence::SelectAll);
        QTest::keySequence(window(), QKeySequence::Copy);
        QCOMPARE(QGuiApplication::clipboard()->text(), u"See: "_s + log);
        open(piotr);
        QCOMPARE(text(), QString());
        open(anna);
        QTRY_VERIFY(!text().isEmpty());
        QTest::keyClick(window(), Qt::Key_Return);
        QCOMPARE(m_texts->sent, QStringList(u"100: See: "_s + log.trimmed()));
        QCOMPARE(text(), QString());
        type(u"next"_s);
        QCOMPARE(text(), u"next"_s);
        open(piotr);
        QCOMPARE(await(m_drafts->loadDraft(anna)), u"next"_s);
    }

    void aTextThatIsTooLongForAMessageIsSentAsAFile()
    {
        const QString notice = u"This text is too long for a message. It can be sent as a file."_s;
        const QString novel = u"ż"_s.repeated(524'289);
        paste([&](QMimeData& data) { data.setText(novel); });
        QCOMPARE(takeNotices(), QStringList(notice));
        m_files->isArrived.completeOnce(false);
        QTest::keyClick(window(), Qt::Key_Return);
        QCOMPARE(m_files->sent.size(), 1);
        QVERIFY(!text().isEmpty());
        open(piotr);
        open(anna);
        QTRY_VERIFY(!text().isEmpty());
        QCOMPARE(takeNotices(), QStringList(notice));

        m_files->isArrived = {};
        m_view->click(u"Send as file"_s);
        const auto transfers = services().resolve<TransferStates>();
        transfers->change(anna, [](TransferState& next) { next.uploads = 1; });
        open(piotr);
        open(anna);
        QTRY_VERIFY(!text().isEmpty());
        QTest::keyClick(window(), Qt::Key_Return);
        QCOMPARE(m_files->sent.size(), 2); // not sent again
        transfers->change(anna, [](TransferState& next) { next.uploads = 0; });
        m_files->isArrived.completeOnce(true);
        QTRY_COMPARE(text(), QString());
        QVERIFY(m_texts->sent.isEmpty());
        QTRY_COMPARE(await(m_drafts->loadDraft(anna)), QString());

        paste([&](QMimeData& data) { data.setText(novel); });
        m_view->click(u"Remove text"_s);
        QCOMPARE(text(), QString());
        type(u"a"_s);
        QCOMPARE(text(), u"a"_s);
    }

    void theTypedTextReturnsWhenAPastedLongTextIsRemoved()
    {
        const auto pasteLog = [this] {
            paste([](QMimeData& data) { data.setText(u"log\n"_s.repeated(50'000)); });
            QVERIFY(text().startsWith(u"Seelog"_s));
        };
        type(u"See"_s);
        pasteLog();
        QTest::keySequence(window(), QKeySequence::Undo);
        QCOMPARE(text(), u"See"_s);
        pasteLog();
        QTest::keyClick(window(), Qt::Key_Backspace);
        QVERIFY(text().startsWith(u"Seelog"_s));
        QTest::keySequence(window(), QKeySequence::SelectAll);
        QTest::keyClick(window(), Qt::Key_Backspace);
        QCOMPARE(text(), u"See"_s);
        pasteLog();
        QTest::keySequence(window(), QKeySequence::SelectAll);
        QTest::keySequence(window(), QKeySequence::Cut);
        QCOMPARE(text(), u"See"_s);
        QCOMPARE(QGuiApplication::clipboard()->text().size(), 200'003);
        pasteLog();
        m_view->click(u"Remove text"_s);
        QCOMPARE(text(), u"See"_s);
        open(piotr);
        QCOMPARE(await(m_drafts->loadDraft(anna)), u"See"_s);

        QSemaphore gate;
        const auto busy = m_database->read([&](SqlConnection&) { return gate.acquire(), 0; });
        open(anna);
        paste([](QMimeData& data) { data.setText(u"log\n"_s.repeated(50'000)); });
        gate.release();
        QTRY_VERIFY(text().startsWith(u"Seelog"_s));
        QTest::keySequence(window(), QKeySequence::Undo);
        QCOMPARE(text(), u"See"_s);
    }

    // Otherwise the typed text couldn't be changed any more.
    void aReturnedLongTextWaitsUntilTheComposerIsEmpty()
    {
        type(u"typed"_s);
        refuse({anna, u"ż"_s.repeated(600'000), QDateTime::fromSecsSinceEpoch(1)});
        settle(*m_database);
        QCOMPARE(textAfterPause(), u"typed"_s);
        QTest::keyClick(window(), Qt::Key_Return);
        QTRY_VERIFY(textAfterPause().startsWith(u"żż"_s));
        QCOMPARE(dialogs(), QVariantList());
        QCOMPARE(m_texts->sent, QStringList(u"100: typed"_s));
    }

    // Qt hides the line that contains such a character.
    void objectReplacementCharactersAreRemoved()
    {
        type(u"a"_s);
        paste([](QMimeData& data) { data.setText(u"b\ufffcc\ufffc\ufffc\n\ufffcd"_s); });
        QCOMPARE(text(), u"abc\nd"_s);
        QTest::keySequence(window(), QKeySequence::Undo);
        QCOMPARE(text(), u"a"_s);
        QTest::keySequence(window(), QKeySequence::Redo);
        QCOMPARE(text(), u"abc\nd"_s);
    }

    void pastedFilesAreShownBeforeTheyAreSent()
    {
        QTemporaryDir folder;
        QFile file(folder.filePath(u"<b>x.txt"_s));
        QVERIFY(file.open(QFile::WriteOnly));
        paste([&](QMimeData& data) {
            data.setUrls(
                {QUrl::fromLocalFile(file.fileName()), QUrl::fromLocalFile(folder.path())});
            data.setText(file.fileName());
        });
        QTRY_COMPARE(dialogs().size(), 2); // the notice about the folder covers the confirmation
        QCOMPARE(text(), QString());
        const auto content = attached(0)[u"content"_s].value<ClipboardContent>();
        QCOMPARE(content, (ClipboardContent{{{u"<b>x.txt"_s, file.fileName()}}, anna}));
        QCOMPARE(attached(1)[u"title"_s], u"Clipboard"_s);

        open(piotr);
        ViewUnderTest question(QUrl(u"qrc:/qt/qml/Orvo/Attachments/FileSendConfirmDialog.qml"_s),
            {{u"content"_s, QVariant::fromValue(content)}});
        QVERIFY(question.isShown());
        question.root()->window()->resize(500, 500); // large enough for the dialog with a file
        QVERIFY(question.find(u"<b>x.txt"_s));
        QVERIFY(m_files->sent.isEmpty());
        question.click(u"Send"_s);
        QCOMPARE(m_files->sent, QStringList{u"100: <b>x.txt"_s});
    }

    void aPastedPictureGetsAFileNameForItsFormat()
    {
        paste([](QMimeData& data) {
            data.setData(u"image/jpeg"_s, "JPEG");
            data.setHtml(u"<img src='http://pics.test/a.png'>"_s);
        });
        QTRY_COMPARE(dialogs().size(), 1);
        const auto files = attached(0)[u"content"_s].value<ClipboardContent>().files;
        QVERIFY(QRegularExpression(u"^Schowek-\\d{13}\\.jpg$"_s).match(files[0].name).hasMatch());
        QCOMPARE(std::get<QByteArray>(files[0].content), "JPEG");

        paste([](QMimeData& data) { data.setUrls({QUrl(u"https://orvo.test/a"_s)}); });
        QCOMPARE(text(), u"https://orvo.test/a"_s);
    }

    void aChatReportsItsUploads()
    {
        const auto change = [](const Interlocutor& chat, int uploads, bool hasFailed) {
            services().resolve<TransferStates>()->change(chat, [=](TransferState& state) {
                state.uploads = uploads;
                state.hasFailedUpload |= hasFailed;
            });
        };
        change(anna, 2, false);
        change(piotr, 1, false);
        QCOMPARE(takeNotices(), QStringList{u"File transfer in progress..."_s});
        change(anna, 1, false); // one of two is uploaded
        change(piotr, 0, true);
        QCOMPARE(takeNotices(), QStringList());
        change(anna, 0, true);
        QCOMPARE(takeNotices(), (QStringList{{}, u"Failed to transfer file"_s}));
        open(piotr);
        QCOMPARE(takeNotices(), QStringList{u"Failed to transfer file"_s});
        open(anna);
        // The notice is shown again, because the chat was left before the user could read it.
        QCOMPARE(takeNotices(), QStringList{u"Failed to transfer file"_s});
    }

    void uploadsInterruptedByTheProgramsEndCountAsFailed()
    {
        const auto start = [this] { return std::make_shared<TransferStates>(m_database); };
        const auto first = start();
        const auto change = [&](const Interlocutor& chat, int uploads) {
            first->change(chat, [=](TransferState& state) { state.uploads += uploads; });
        };
        change(anna, 2);
        change(anna, -1);
        change(piotr, 1);
        change(piotr, -1);
        const auto second = start();
        QTRY_COMPARE(second->of(anna).value(), TransferState{.hasFailedUpload = true});
        QCOMPARE(second->of(piotr).value(), TransferState());
        second->change(anna, [](TransferState& state) { state.hasFailedUpload = false; });
        const auto third = start();
        QCOMPARE(third->of(anna).value(), TransferState());
        await(m_database->read([](SqlConnection&) { return 0; }));
        QCOMPARE(third->of(anna).value(), TransferState());
    }

private:
    void paste(const std::function<void(QMimeData&)>& fill) const
    {
        auto* data = new QMimeData;
        fill(*data);
        QGuiApplication::clipboard()->setMimeData(data);
        QTest::keySequence(window(), QKeySequence::Paste);
    }

    QStringList takeNotices() const
    {
        const QStringList notices = m_view->root()->property("shownNotices").toStringList();
        m_view->root()->setProperty("shownNotices", QVariantList());
        return notices;
    }

    QWindow* window() const { return m_view->root()->window(); }
    QQuickItem* editor() const { return m_view->root()->window()->activeFocusItem(); }
    QString text() const { return editor()->property("text").toString(); }
    QString textAfterPause() const
    {
        m_clock->advance(1s);
        return text();
    }
    QVariantList dialogs() const { return m_view->root()->property("dialogs").toList(); }
    QVariantMap attached(int dialog) const
    {
        return m_view->root()->property("attachedToDialogs").toList().value(dialog).toMap();
    }

    static QStringList codes(const QAbstractItemModel* emojis)
    {
        QStringList codes;
        for (int row = 0; row < emojis->rowCount(); ++row) {
            const QVariant emoji = emojis->data(emojis->index(row, 0), EmojiEntriesModel::ItemRole);
            codes.append(emoji.value<EmojiEntry>().name);
        }
        return codes;
    }

    void type(const QString& letters) const
    {
        for (const QChar letter : letters)
            QTest::sendKeyEvent(QTest::Click, window(), Qt::Key_unknown, QString(letter), {});
    }

    void open(const Interlocutor& interlocutor) const
    {
        m_view->root()->setProperty("interlocutor", QVariant::fromValue(interlocutor));
        QCoreApplication::sendPostedEvents(
            nullptr, QEvent::DeferredDelete); // destroys the previous chat
    }

    void refuse(RefusedText text)
    {
        text.id = ++m_refusals;
        await(m_database->write(
            [text](SqlConnection& connection) { storeRefusedText(connection, text); }));
    }

    std::shared_ptr<FakeClock> m_clock;
    std::shared_ptr<LocalDatabase> m_database;
    std::shared_ptr<MessageDraftRepository> m_drafts;
    std::shared_ptr<WrittenTexts> m_texts;
    std::shared_ptr<SentFiles> m_files;
    std::unique_ptr<ViewUnderTest> m_view;
    qint64 m_refusals = 0;
};

QTEST_MAIN(ChatComposerTest)
#include "chat_composer_test.moc"
