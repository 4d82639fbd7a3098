/*
 * Fills a company with generated data in which names, memberships and texts follow from an index,
 * so they are the same at each start, while the message times count back from now. The order of
 * the steps matters: addPeople() numbers the colleagues from `firstColleague` upwards,
 * addConferences() builds its member lists from the same numbers, and addMessages() picks
 * conferences by their position in the list. That list must therefore be empty at the start.
 */
#include "company/large_company.h"

#include <array>

using namespace Qt::StringLiterals;

static constexpr quint32 user = 12345;
static constexpr quint32 firstColleague = 100'000;
static constexpr int colleagueCount = 4'999;
static constexpr int conferenceCount = 501; // the other conversations are with one person each
static constexpr int largeConferenceCount = 20;
// Conversations 0 to 500 are the conferences, 501 to 4,999 the ones with colleagues 0 to 4,498.
// The last 500 colleagues have no conversation of their own with the user.
static constexpr int conversationCount = 5'000;
static constexpr int messageCount = 200'000;
// 200,000 messages at this distance cover 60 million seconds, about 694 days.
static constexpr int secondsBetweenMessages = 300;

static QString nameOf(int person)
{
    static constexpr std::array firstNames{"Anna", "Łukasz", "Ewa", "Jan", "Zofia", "Piotr",
        "Małgorzata", "Krzysztof", "Agnieszka", "Paweł", "Żaneta", "Marcin", "Katarzyna"};
    static constexpr std::array lastNames{"Łęcka", "Zielińska-Kowalczyk", "Nowak", "Wójcik",
        "Świątek", "Mazur", "Dąbek", "Krawiec", "Zając", "Król", "Wrona", "Pająk", "Sroka", "Gaj",
        "Ćwik", "Kos", "Żuk"};
    // The lists have 13 and 17 entries, which share no factor, so a full name comes back only
    // after 221 people.
    return u"%1 %2"_s.arg(QString::fromUtf8(firstNames[size_t(person) % firstNames.size()]),
        QString::fromUtf8(lastNames[size_t(person) % lastNames.size()]));
}

static QString textOf(int message)
{
    static constexpr std::array texts{
        "Dzień dobry, oferta dla klienta jest gotowa.",
        "Ok :)",
        "Proszę o sprawdzenie zestawienia z wczoraj, zanim wyślemy je do zarządu. Zmieniły się "
        "dwie "
        "kolumny, a suma na dole nie zgadza się z tą z ubiegłego miesiąca.",
        "Spotkanie o 14:30 w sali konferencyjnej",
        "https://example.com/raport/2026?strona=2 tu jest całość",
        "Dziękuję!",
        "Czy ktoś widział klucze do magazynu? ;)",
    };
    // The number makes each text unique: message 8 becomes "Ok :) #8".
    return QString::fromUtf8(texts[size_t(message) % texts.size()]) + u" #"_s
        + QString::number(message);
}

// Adds 300 units on up to four levels. Returns the units that can contain people.
static QList<qint64> addScheme(Scheme& scheme)
{
    static constexpr std::array cities{"Łódź", "Warszawa", "Kraków", "Wrocław", "Poznań", "Gdańsk",
        "Szczecin", "Bydgoszcz", "Lublin", "Katowice", "Białystok", "Rzeszów", "Olsztyn"};
    static constexpr std::array teams{"Produkcja/Lakiernia/Zmiana poranna",
        "Produkcja/Lakiernia/Zmiana popołudniowa", "Produkcja/Lakiernia/Zmiana nocna",
        "Produkcja/Pakownia", "Produkcja/Utrzymanie ruchu", "Sprzedaż/Klienci krajowi/Hurtownie",
        "Sprzedaż/Klienci krajowi/Sieci handlowe", "Sprzedaż/Eksport",
        "Logistyka/Magazyn/Przyjęcia", "Logistyka/Magazyn/Wydania", "Logistyka/Magazyn/Zwroty",
        "Logistyka/Transport", "Administracja/Kadry", "Administracja/Księgowość",
        "Administracja/Informatyka"};
    QList<qint64> units{scheme.at(1, u"Zarząd"_s)};
    // 13 cities with 15 teams each, plus the unit above, give 196 units for people. Paths with the
    // same beginning share their upper units, which at() creates once.
    for (const auto* city : cities) {
        for (const auto* team : teams) {
            units.append(scheme.at(
                1, u"Zakład %1/%2"_s.arg(QString::fromUtf8(city), QString::fromUtf8(team))));
        }
    }
    return units;
}

static void addPeople(Company& company)
{
    static constexpr int managers = 5;
    static constexpr int maxUnitSize = 500;
    company.organizations = {{.name = u"Wielka Fabryka Kredek"_s}};
    const auto units = addScheme(company.scheme);
    // -1 is the user, so i + 1 counts the people from 0.
    for (int i = -1; i < colleagueCount; ++i) {
        const int smallUnitIndex
            = i + 1 - managers - maxUnitSize; // < 0: in one of the first two units
        Account account;
        account.number = i < 0 ? user : firstColleague + quint32(i);
        account.name = nameOf(i + 1);
        account.email = u"%1@orvo.example"_s.arg(account.number);
        account.password = u"orvo"_s;
        // People 0 to 4 go to the first unit, 5 to 504 fill the second with 500, and the other
        // 4,495 take turns in the remaining 194 units, 23 or 24 in each.
        account.unit = units[smallUnitIndex >= 0 ? 2 + smallUnitIndex % (units.size() - 2)
                : i + 1 < managers               ? 0
                                                 : 1];
        account.profession = u"Specjalista"_s;
        account.picture = i % 3 == 0 ? 1 : 0;
        account.isAdmin = account.number == user;
        company.accounts.push_back(account);
    }
}

static void addConferences(Company& company)
{
    for (int i = 0; i < conferenceCount; ++i) {
        Conference conference{.id = 0x1a2b + quint64(i),
            .name = u"Zespół %1"_s.arg(i),
            .members = {user},
            .admins = {user}};
        const int members = i < largeConferenceCount ? 500 : 3 + i % 10;
        // Consecutive indexes can't repeat within a conference, since it has fewer members than
        // there are colleagues. Conference 20 has 3 members: the user and the colleagues 741 and
        // 742.
        for (int member = 1; member < members; ++member)
            conference.members.append(firstColleague + quint32((i * 37 + member) % colleagueCount));
        company.conferences.append(conference);
    }
}

// Every fourth message belongs to the same, long conversation. The other messages are spread over
// all conversations.
static void addMessages(Company& company)
{
    const qint64 now = QDateTime::currentSecsSinceEpoch();
    for (int i = 0; i < messageCount; ++i) {
        // Numbers the messages outside the long conversation without gaps: i = 1, 2, 3, 5 gives 1,
        // 2, 3, 4.
        const int spreadIndex = i - i / 4;
        // Index `conferenceCount` is the conversation with the first colleague. 7919 and 5,000
        // share no factor, so 5,000 spread messages in a row reach each conversation once, and all
        // 150,000 reach it 30 times. The product stays below 1.2 billion and fits an int.
        const int conversation
            = i % 4 == 0 ? conferenceCount : (spreadIndex * 7919) % conversationCount;
        Message message{.time = quint32(now - qint64{messageCount - i} * secondsBetweenMessages),
            .text = textOf(i)};
        if (conversation < conferenceCount) {
            const auto& conference = company.conferences[conversation];
            message.conference = conference.id;
            message.sender = conference.members[i % conference.members.size()];
        } else {
            const auto colleague = firstColleague + quint32(conversation - conferenceCount);
            message.sender = i % 3 == 0 ? user : colleague;
            message.receiver = i % 3 == 0 ? colleague : user;
        }
        company.addMessage(message);
    }
}

void addLargeCompany(Company& company)
{
    addPeople(company);
    addConferences(company);
    addMessages(company);
}
