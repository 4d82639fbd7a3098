/*
 * Keeps the text of one chat's composer, stores it as a draft and sends it. The editor reports its
 * changes to updateDraftText(), and text goes back to it through textReturned. A text that is too
 * long for the editor is held here, while the state carries its beginning. The draft must be
 * loaded before anything may overwrite it, which m_storedText records by being set.
 */
#include "feature/chat/presentation/chat_input_view_cubit.h"

#include "core/di/service_container.h"
#include "feature/chat/domain/send_as_file.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QStringList>

using namespace std::chrono_literals;

static bool fitsEditor(const QString& text)
{
    return text.size() <= 100'000;
}

ChatInputViewCubit::ChatInputViewCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_clock(services().resolve<Clock>())
    , m_drafts(services().resolve<MessageDraftRepository>())
    , m_pendingTexts(services().resolve<PendingTexts>())
    , m_sentDrafts(m_drafts->sentDrafts.subscribe([this](const SentDraft& draft) {
        // The text is compared too, so a text that was changed after sending isn't cleared.
        if (draft.interlocutor == m_interlocutor && draft.text == m_typedText)
            clear();
    }))
{
}

ChatInputViewCubit::~ChatInputViewCubit()
{
    leave();
}

void ChatInputViewCubit::setShown(bool isShown)
{
    if (isShown == m_isShown)
        return;
    m_isShown = isShown;
    if (!isShown) {
        leave();
        return emit({});
    }
    deliver(m_drafts->loadDraft(m_interlocutor), this,
        [this, isNewest = m_loads.begin()](const QString& draft) {
            // leave() drops the request, so a draft that arrives after the composer was hidden
            // isn't shown.
            if (isNewest())
                showDraft(draft);
        });
}

void ChatInputViewCubit::leave()
{
    // A loaded draft is already part of the typed text and can be replaced. Otherwise the typed
    // text is added to the stored draft, which saving would overwrite.
    if (m_storedText)
        storeDraft();
    else if (!m_typedText.isEmpty())
        std::ignore = m_drafts->addToDraft(m_interlocutor, m_typedText);
    m_loads.drop();
    m_storedText.reset();
    m_typedText.clear();
    m_textBeforePaste.reset();
    m_saveTimer = {};
    m_typingTimer.reset();
    m_refusals = {};
    m_refusedTexts.clear();
}

void ChatInputViewCubit::showDraft(const QString& draft)
{
    // Set first, because it marks the draft as loaded, and showLongText() stores nothing without
    // it.
    m_storedText = draft;
    returnText(draft);
    updateDraftText(m_typedText); // the user may have typed before the draft was loaded
    m_refusals = m_drafts->watchRefusedTexts(m_interlocutor)
                     .subscribe([this](const std::vector<RefusedText>& texts) {
                         m_refusedTexts = texts;
                         // While the user types, the texts are only kept. The typing timer returns
                         // them later.
                         if (!m_typingTimer)
                             returnRefusedTexts();
                     });
}

void ChatInputViewCubit::returnText(const QString& text)
{
    if (m_textBeforePaste)
        m_textBeforePaste->prepend(text); // a draft that was still loading during the paste
    if (!fitsEditor(text + m_typedText))
        showLongText(text + m_typedText);
    else if (!text.isEmpty())
        Q_EMIT textReturned(text);
}

// The text must be longer than 1,000 characters, because the character at that index is read.
void ChatInputViewCubit::showLongText(const QString& text)
{
    static constexpr qsizetype shownLength = 1'000;
    // A cut between the two halves of a surrogate pair would leave an invalid character, so then
    // 999 are taken.
    const bool isInPair = text[shownLength].isLowSurrogate();
    m_typedText = text;
    emit({.beginning = text.first(shownLength - isInPair) + u'\u2026',
        .isFile = isTooLongToSend(text.trimmed())});
    if (m_storedText)
        storeDraft();
}

bool ChatInputViewCubit::pasteLongText(
    const QString& before, const QString& after, bool isByMiddleButton)
{
    const auto source = isByMiddleButton ? QClipboard::Selection : QClipboard::Clipboard;
    const QString text = before + QGuiApplication::clipboard()->text(source) + after;
    // The limit applies to the whole result: 60,000 characters around a paste of 50,000 are too
    // long together.
    if (isLong() || fitsEditor(text))
        return false;
    m_textBeforePaste = m_typedText;
    showLongText(text);
    return true;
}

void ChatInputViewCubit::copyText() const
{
    QGuiApplication::clipboard()->setText(m_typedText);
}

void ChatInputViewCubit::removeText()
{
    // Copied before clear(), which resets it.
    const QString former = m_textBeforePaste.value_or(QString());
    clear();
    returnText(former);
}

void ChatInputViewCubit::undoPaste()
{
    if (m_textBeforePaste)
        removeText();
}

void ChatInputViewCubit::clear()
{
    m_typedText.clear();
    m_textBeforePaste.reset();
    emit({});
    if (m_storedText) // otherwise the draft isn't loaded yet
        storeDraft();
}

// Not called while the user is typing, because the notice takes the focus.
void ChatInputViewCubit::returnRefusedTexts()
{
    QStringList texts;
    bool isRefusedByServer = false;
    bool isByStrangerRule = false;
    qint64 lastId = m_lastReturnedId;
    for (const RefusedText& refused : m_refusedTexts) {
        // Ids mark what was returned. After 4, the ids 3, 5 and 6 yield two texts, and 6 is
        // remembered.
        if (refused.id <= m_lastReturnedId)
            continue;
        texts.append(refused.text);
        // A text that is short enough to send can't have been refused for its length.
        isRefusedByServer |= !isTooLongToSend(refused.text);
        isByStrangerRule |= refused.isByStrangerRule;
        lastId = std::max(lastId, refused.id);
    }
    if (texts.isEmpty())
        return;
    if (!m_typedText.isEmpty())
        texts.append(QString()); // puts the text that is typed already on a new line
    const QString returned = texts.join(u'\n');
    if (!m_typedText.isEmpty() && !fitsEditor(returned + m_typedText))
        return; // until the composer is empty, so that the typed text can still be changed
    // Set after the early return, so postponed texts are tried again, and before storeDraft(),
    // which saves this id with the draft.
    m_lastReturnedId = lastId;
    returnText(returned);
    storeDraft();
    if (isRefusedByServer)
        Q_EMIT sendingRefused(isByStrangerRule);
}

void ChatInputViewCubit::updateDraftText(const QString& text)
{
    if (isLong())
        return; // the editor contains only its beginning
    m_typedText = text;
    if (!m_storedText)
        return;
    // Each change replaces both timers, so the delays count from the last one.
    m_saveTimer = m_clock->after(500ms, [this] { storeDraft(); });
    m_typingTimer = m_clock->after(1s, [this] {
        m_typingTimer.reset();
        returnRefusedTexts();
    });
}

bool ChatInputViewCubit::sendComposedText(const QString& text)
{
    const QString stripped = (isLong() ? m_typedText : text).trimmed();
    if (stripped.isEmpty())
        return false;
    if (isTooLongToSend(stripped)) {
        // The first attempt only shows that the text will be a file. Sending again uploads it, and
        // it stays here until sentDrafts reports it.
        if (isLong())
            std::ignore = services().build<SendAsFileUseCase>()(m_interlocutor, m_typedText);
        else
            showLongText(text);
        return false;
    }
    m_pendingTexts->sendTextMessage(m_interlocutor, stripped);
    clear();
    return true;
}

void ChatInputViewCubit::storeDraft()
{
    if (m_typedText == m_storedText)
        return;
    m_storedText = m_typedText;
    std::ignore = m_drafts->saveDraft(m_interlocutor, m_typedText, m_lastReturnedId);
}
