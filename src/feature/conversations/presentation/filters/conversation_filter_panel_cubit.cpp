/*
 * Turns the inputs of a filter form into a ConversationFilter and back. Setters change only the
 * local state; applying hands the parsed filter to the shared ConversationSearchState and then
 * shows it again, which makes it the new reference for later changes. Clearing takes the same path
 * with an empty filter.
 */
#include "feature/conversations/presentation/filters/conversation_filter_panel_cubit.h"

#include "core/di/service_container.h"

// Empty, unfinished or impossible dates such as "2024-02-30" all count as no date.
static std::optional<QDate> dateOf(const QString& text)
{
    const QDate date = QDate::fromString(text, Qt::ISODate);
    return date.isValid() ? std::optional(date) : std::nullopt;
}

static QString textOf(const std::optional<QDate>& date)
{
    return date ? date->toString(Qt::ISODate) : QString();
}

ConversationFilter ConversationFilterPanelState::filter() const
{
    // A range may have one open end: "2024-05-01" with an empty second text still gives a
    // timespan. With both ends missing there is none.
    const DateRangeTimespan days{dateOf(fromText), dateOf(toText)};
    return {.timespan = days != DateRangeTimespan() ? std::optional(days) : std::nullopt,
        .onlyUnread = onlyUnread,
        .contact = contact};
}

ConversationFilterPanelCubit::ConversationFilterPanelCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_search(services().resolve<ConversationSearchState>())
    , m_profiles(services().resolve<InterlocutorProfiles>())
{
    show(m_search->filter.value());
}

void ConversationFilterPanelCubit::show(const ConversationFilter& filter)
{
    const auto days = filter.timespan.value_or(DateRangeTimespan());
    // Replaces the whole state, which empties the contact, so the contact has to be set
    // afterwards.
    emit({.onlyUnread = filter.onlyUnread,
        .withContact = filter.contact.has_value(),
        .selectTimespan = filter.timespan.has_value(),
        .fromText = textOf(days.from),
        .toText = textOf(days.to),
        .applied = filter});
    if (filter.contact)
        chooseFilterContact(*filter.contact);
    else
        clearFilterContact();
}

void ConversationFilterPanelCubit::setOnlyUnreadOption(bool isChosen)
{
    change([&](auto& next) { next.onlyUnread = isChosen; });
}

void ConversationFilterPanelCubit::setWithContactOption(bool isChosen)
{
    change([&](auto& next) { next.withContact = isChosen; });
    if (!isChosen)
        clearFilterContact();
}

void ConversationFilterPanelCubit::setSelectTimespanOption(bool isChosen)
{
    change([&](auto& next) {
        next.selectTimespan = isChosen;
        // Runs for both values, so switching the option on also starts with empty dates.
        next.fromText.clear();
        next.toText.clear();
    });
}

void ConversationFilterPanelCubit::setFromDateText(const QString& text)
{
    change([&](auto& next) { next.fromText = text; });
}

void ConversationFilterPanelCubit::setToDateText(const QString& text)
{
    change([&](auto& next) { next.toText = text; });
}

void ConversationFilterPanelCubit::chooseFilterContact(const Interlocutor& contact)
{
    // Must come before the name is followed, because the callback reads the id from this optional
    // when the name is empty.
    change([&](auto& next) { next.contact = contact; });
    m_contactName = m_profiles->followDisplayName(contact, [this](const QString& name) {
        change([&](auto& next) { next.contactName = name.isEmpty() ? next.contact->id : name; });
    });
}

void ConversationFilterPanelCubit::clearFilterContact()
{
    // Ends the callback before the contact is reset; otherwise it could read an empty optional.
    m_contactName = {};
    m_proposed.reset();
    change([](auto& next) {
        next.contact.reset();
        next.contactName.clear();
    });
}

void ConversationFilterPanelCubit::applyConversationFilter()
{
    ConversationFilter filter = state().filter();
    // A contact the user chose wins over the proposed one.
    if (!filter.contact)
        filter.contact = m_proposed;
    m_search->setConversationFilter(filter);
    show(filter);
}

void ConversationFilterPanelCubit::clearConversationFilters()
{
    m_search->resetConversationFilter();
    show({});
}
