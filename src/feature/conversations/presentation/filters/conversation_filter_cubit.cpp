/*
 * Waits for a pause in typing, then replaces the running contact search and emits its matches
 * together with their text.
 */
#include "feature/conversations/presentation/filters/conversation_filter_cubit.h"

#include "core/di/service_container.h"

using namespace std::chrono_literals;

ConversationFilterCubit::ConversationFilterCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_contacts(services().resolve<ContactSearch>())
    , m_clock(services().resolve<Clock>())
{
}

void ConversationFilterCubit::startContactFilterSearch(const QString& text)
{
    m_pause = m_clock->after(300ms, [this, text] { search(text); });
}

void ConversationFilterCubit::resetContactFilterSearch()
{
    // Both go before the text is cleared, since a late timer or result would bring it back.
    m_pause = {};
    m_search = {};
    change([](auto& next) { next.text.clear(); });
}

void ConversationFilterCubit::search(const QString& text)
{
    m_search = {};
    // Two letters such as "an" emit the text with an empty contact list.
    if (text.trimmed().size() < 3)
        return emit({.text = text});
    m_search = m_contacts->follow(
        text, [this, text](const QList<FoundContact>& found) { emit({text, found}); });
}
