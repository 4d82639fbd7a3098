#include "company/large_company.h"

#include <array>

using namespace Qt::StringLiterals;

static constexpr quint32 user = 12345;
static constexpr quint32 firstColleague = 100'000;
static constexpr qint64 firstDepartment = 1010;
static constexpr int colleagues = 4'999;
static constexpr int groups = 501; // and 4,499 conversations with one person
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

static void addPeople(Company& company)
{
    company.organizations = {{.name = u"Wielka Fabryka Kredek"_s, .admin = user}};
    // Twenty divisions, each with nine teams.
    for (int i = 0; i < 200; ++i) {
        company.departments.append({.id = firstDepartment + i,
            .name = i % 10 == 0 ? u"Oddział %1"_s.arg(i / 10 + 1) : u"Dział %1"_s.arg(i),
            .parent = i % 10 == 0 ? 0 : firstDepartment + i / 10 * 10,
            .order = i});
    }
    for (int i = -1; i < colleagues; ++i) {
        Account account;
        account.number = i < 0 ? user : firstColleague + quint32(i);
        account.name = nameOf(i + 1);
        account.email = u"%1@orvo.example"_s.arg(account.number);
        account.password = u"orvo"_s;
        account.department = firstDepartment + (i < 0 ? 0 : i % 200);
        account.profession = u"Specjalista"_s;
        account.picture = i % 3 == 0 ? 1 : 0;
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

// Every fourth message belongs to the long conversation, the others go round.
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
