#include "company/large_company.h"

#include <array>

using namespace Qt::StringLiterals;

static constexpr quint32 user = 12345;
static constexpr quint32 firstColleague = 100'000;
static constexpr int colleagues = 4'999;
static constexpr int groups = 501; // the other 4,499 conversations are with one person each
static constexpr int largeGroups = 20;
static constexpr int conversations = 5'000;
static constexpr int messages = 200'000;
static constexpr int secondsBetweenMessages = 300;

static QString nameOf(int person)
{
    static constexpr std::array firstNames{"Anna", "Łukasz", "Ewa", "Jan", "Zofia", "Piotr",
        "Małgorzata", "Krzysztof", "Agnieszka", "Paweł", "Żaneta", "Marcin", "Katarzyna"};
    static constexpr std::array lastNames{"Łęcka", "Zielińska-Kowalczyk", "Nowak", "Wójcik",
        "Świątek", "Mazur", "Dąbek", "Krawiec", "Zając", "Król", "Wrona", "Pająk", "Sroka", "Gaj",
        "Ćwik", "Kos", "Żuk"};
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
    return QString::fromUtf8(texts[size_t(message) % texts.size()]) + u" #"_s
        + QString::number(message);
}

// Adds 300 groups on up to four levels. Returns those that can contain people.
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
    QList<qint64> groups{scheme.at(1, u"Zarząd"_s)};
    for (const auto* city : cities) {
        for (const auto* team : teams) {
            groups.append(scheme.at(
                1, u"Zakład %1/%2"_s.arg(QString::fromUtf8(city), QString::fromUtf8(team))));
        }
    }
    return groups;
}

static void addPeople(Company& company)
{
    static constexpr int managers = 5;
    static constexpr int maxGroupSize = 500;
    company.organizations = {{.name = u"Wielka Fabryka Kredek"_s}};
    const auto groups = addScheme(company.scheme);
    for (int i = -1; i < colleagues; ++i) {
        const int smallGroupIndex = i + 1 - managers - maxGroupSize; // < 0: not in a small one
        Account account;
        account.number = i < 0 ? user : firstColleague + quint32(i);
        account.name = nameOf(i + 1);
        account.email = u"%1@orvo.example"_s.arg(account.number);
        account.password = u"orvo"_s;
        account.unit = groups[smallGroupIndex >= 0 ? 2 + smallGroupIndex % (groups.size() - 2)
                : i + 1 < managers                 ? 0
                                                   : 1];
        account.profession = u"Specjalista"_s;
        account.picture = i % 3 == 0 ? 1 : 0;
        account.isAdmin = account.number == user;
        company.accounts.push_back(account);
    }
}

static void addGroups(Company& company)
{
    for (int i = 0; i < groups; ++i) {
        Group group{.id = 0x1a2b + quint64(i),
            .name = u"Zespół %1"_s.arg(i),
            .members = {user},
            .admins = {user}};
        const int members = i < largeGroups ? 500 : 3 + i % 10;
        for (int member = 1; member < members; ++member)
            group.members.append(firstColleague + quint32((i * 37 + member) % colleagues));
        company.groups.append(group);
    }
}

// Every fourth message belongs to the same, long conversation. The others are spread over all
// conversations.
static void addMessages(Company& company)
{
    const qint64 now = QDateTime::currentSecsSinceEpoch();
    for (int i = 0; i < messages; ++i) {
        const int turn = i - i / 4;
        const int conversation = i % 4 == 0 ? groups : (turn * 7919) % conversations;
        Message message{.time = quint32(now - qint64{messages - i} * secondsBetweenMessages),
            .text = textOf(i)};
        if (conversation < groups) {
            const auto& group = company.groups[conversation];
            message.group = group.id;
            message.sender = group.members[i % group.members.size()];
        } else {
            const auto colleague = firstColleague + quint32(conversation - groups);
            message.sender = i % 3 == 0 ? user : colleague;
            message.receiver = i % 3 == 0 ? colleague : user;
        }
        company.addMessage(message);
    }
}

void addLargeCompany(Company& company)
{
    addPeople(company);
    addGroups(company);
    addMessages(company);
}
