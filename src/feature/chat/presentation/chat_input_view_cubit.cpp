#include "feature/chat/presentation/chat_input_view_cubit.h"

#include "core/di/service_container.h"

#include <QStringList>

using namespace std::chrono_literals;

ChatInputViewCubit::ChatInputViewCubit(QObject* parent)
    : StateHolderBase(parent)
    , m_clock(services().resolve<Clock>())
    , m_drafts(services().resolve<MessageDraftRepository>())
    , m_pendingTexts(services().resolve<PendingTexts>())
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
    if (!isShown)
        return leave();
    deliver(m_drafts->loadDraft(m_interlocutor), this,
        [this, isNewest = m_loads.begin()](const QString& draft) {
            if (isNewest())
                showDraft(draft);
        });
}

void ChatInputViewCubit::leave()
{
    if (m_storedText)
        storeDraft();
    else if (!m_typedText.isEmpty())
        std::ignore = m_drafts->addToDraft(m_interlocutor, m_typedText);
    m_loads.drop();
    m_storedText.reset();
    m_typedText.clear();
    m_saveTimer = {};
    m_typingTimer.reset();
    m_refusals = {};
    m_refusedTexts.clear();
}

void ChatInputViewCubit::showDraft(const QString& draft)
{
    m_storedText = draft;
    if (!draft.isEmpty())
        Q_EMIT textReturned(draft);
    updateDraftText(m_typedText); // the user may have typed before the draft was loaded
    m_refusals = m_drafts->watchRefusedTexts(m_interlocutor)
                     .subscribe([this](const std::vector<RefusedText>& texts) {
                         m_refusedTexts = texts;
                         if (!m_typingTimer)
                             returnRefusedTexts();
                     });
}

// Not called while the user is typing, because the notice takes the focus.
void ChatInputViewCubit::returnRefusedTexts()
{
    QStringList texts;
    bool isByStrangerRule = false;
    qint64 lastId = m_lastReturnedId;
    for (const RefusedText& refused : m_refusedTexts) {
        if (refused.id <= m_lastReturnedId)
            continue;
        texts.append(refused.text);
        isByStrangerRule |= refused.isByStrangerRule;
        lastId = std::max(lastId, refused.id);
    }
    if (texts.isEmpty())
        return;
    m_lastReturnedId = lastId;
    if (!m_typedText.isEmpty())
        texts.append(QString()); // puts the text that is typed already on a new line
    Q_EMIT textReturned(texts.join(u'\n'));
    storeDraft();
    Q_EMIT sendingRefused(isByStrangerRule);
}

void ChatInputViewCubit::updateDraftText(const QString& text)
{
    m_typedText = text;
    if (!m_storedText)
        return;
    m_saveTimer = m_clock->after(500ms, [this] { storeDraft(); });
    m_typingTimer = m_clock->after(1s, [this] {
        m_typingTimer.reset();
        returnRefusedTexts();
    });
}

void ChatInputViewCubit::sendComposedText(const QString& text)
{
    const QString stripped = text.trimmed();
    if (stripped.isEmpty())
        return;
    m_pendingTexts->sendTextMessage(m_interlocutor, stripped);
    m_typedText.clear();
    if (m_storedText) // otherwise the draft isn't loaded yet
        storeDraft();
}

void ChatInputViewCubit::storeDraft()
{
    if (m_typedText == m_storedText)
        return;
    m_storedText = m_typedText;
    std::ignore = m_drafts->saveDraft(m_interlocutor, m_typedText, m_lastReturnedId);
}
