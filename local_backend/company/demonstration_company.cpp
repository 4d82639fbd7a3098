/*
 * Fills a company with invented accounts, groups, invitations and conferences, and describes in
 * text how to sign in to them. addDemonstrationCompany() creates the accounts with its add and
 * employ helpers, including one for each reason to refuse a login. addDemonstrationWithMessages()
 * calls it and then adds a conversation between three of these people. signInGuide() works from
 * the finished accounts, so it also fits a company with other contents.
 */
#include "company/demonstration_company.h"

#include <QTextStream>

using namespace Qt::StringLiterals;

static const QString password = u"orvo"_s;

static void addInvitations(Company& company)
{
    // This is the account that addDemonstrationCompany() creates with refusal 12, which
    // signInGuide() explains as having to move into a company first. It gets one invitation from
    // each of the two administrators.
    static constexpr quint32 invited = 20012;
    const auto time = QDateTime::currentSecsSinceEpoch();
    company.unitInvitations = {
        {.id = 1,
            .sender = 12345,
            .receiver = invited,
            .unit = company.scheme.at(1, u"Magazyn"_s),
            .time = time},
        {.id = 2,
            .sender = 33333,
            .receiver = invited,
            .unit = company.scheme.at(2, u"Biuro"_s),
            .time = time},
    };
}

void addDemonstrationCompany(Company& company)
{
    // Callers go on using the returned reference: painter is read again after three more accounts
    // have been added. The accounts must therefore be in a container whose push_back() leaves
    // references valid.
    const auto add = [&](quint32 number, const char* name, const char* email) -> Account& {
        Account account;
        account.number = number;
        account.name = QString::fromUtf8(name);
        account.email = QString::fromLatin1(email);
        // The five digits complete a nine-digit number: 12345 gives 600112345 after the country
        // code.
        account.phone = u"+48 6001%1"_s.arg(number);
        account.password = password;
        company.accounts.push_back(account);
        return company.accounts.back();
    };
    company.organizations
        = {{.name = u"Kolorowe Kredki"_s}, {.id = 2, .name = u"Papiernia bez wolnych kont"_s}};
    const auto employ = [&](Account& account, const char* group, const char* profession,
                            const char* city, int picture = 0) {
        // The group is looked up in the account's organization, so an organization other than the
        // default must be set before employ() is called.
        account.unit = company.scheme.at(account.organization, QString::fromUtf8(group));
        account.profession = QString::fromUtf8(profession);
        account.city = QString::fromUtf8(city);
        account.picture = picture;
    };
    auto& anna = add(12345, "Anna Łęcka", "anna@orvo.example");
    employ(anna, "Zarząd", "Prezes", "Łódź", 1);
    anna.isAdmin = true;
    anna.hasAssistant = true;
    employ(add(35791, "Marek Zając", "marek@orvo.example"), "Zarząd", "Dyrektor produkcji", "Łódź");
    employ(add(67890, "Jan Zieliński", "jan@orvo.example"), "Biuro/Księgowość", "Księgowy",
        "Gdańsk", 1);
    auto& helper = add(44444, "Pomocnik", "pomocnik@orvo.example");
    employ(helper, "Biuro/Księgowość", "", "");
    helper.isBot = true;
    employ(add(23456, "Barbara Lis", "barbara@orvo.example"), "Biuro/Kadry", "Kadrowa", "Łódź");
    employ(add(34567, "Katarzyna Wrona", "katarzyna@orvo.example"), "Biuro/Sprzedaż/Kraj",
        "Przedstawicielka handlowa", "Poznań", 1);
    auto& newcomer = add(45678, "Tomasz Żak", "tomasz@orvo.example");
    employ(newcomer, "Biuro/Sprzedaż/Eksport", "Specjalista ds. eksportu", "Wrocław");
    newcomer.refusal = int(Refusal::termsNotAccepted);
    newcomer.isActive = false;
    employ(add(11111, "Ewa Nowak", "ewa@orvo.example"), "Produkcja/Kierownicy zmian",
        "Kierowniczka zmiany", "Kraków");
    auto& painter = add(22222, "Piotr Wiśniewski", "piotr@orvo.example");
    employ(painter, "Produkcja/Lakiernia", "Lakiernik", "Łódź");
    painter.contactsOnly = true;
    auto& blocked = add(56789, "Grzegorz Bąk", "grzegorz@orvo.example");
    employ(blocked, "Produkcja/Lakiernia", "Lakiernik", "Łódź");
    blocked.refusal = int(Refusal::blocked);
    employ(add(54321, "Agnieszka Kos", "agnieszka@orvo.example"), "Produkcja/Pakownia",
        "Pakowaczka", "Zgierz", 1);
    auto& packer = add(24680, "Paweł Król", "pawel@orvo.example");
    employ(packer, "Produkcja/Pakownia", "Pakowacz", "Zgierz");
    packer.contactableGroups = {company.scheme.at(1, u"Magazyn"_s)}; // a group without people
    Unit& packing = *company.scheme.find(packer.unit);
    // These rules belong to the whole unit, while the line above concerns only this account.
    // Account 11111 and the painter must already have their units here.
    packing.mayContactAll = false;
    packing.contactableGroups = {company.find(11111)->unit, painter.unit};

    // A customer's company, which uses all accounts of the free package.
    auto& customer = add(33333, "Zofia Mazur", "zofia@klient.example");
    customer.organization = 2;
    customer.isAdmin = true;
    employ(customer, "Biuro", "", "Poznań");
    for (quint32 number = 33334; number <= 33337; ++number) {
        auto& worker = add(number, "Robert Pająk", "");
        // add() takes a fixed string, so the address with the number is filled in afterwards. It
        // must not stay empty, or the loop over all accounts below would replace it.
        worker.email = u"papiernia%1@klient.example"_s.arg(number);
        worker.organization = 2;
        employ(worker, "Młyn", "Papiernik", "Poznań");
    }

    // One account for each reason for refusing a login. Clients don't know the last reason.
    for (int reason = 1; reason <= 14; ++reason)
        add(20000 + reason, "Refused", "").refusal = reason;
    // For 20009 the code takes the place of the refusal, which the loop below resets to 0. Account
    // 20019 does the same with the other channel.
    company.find(20009)->codeChannel = u"sms"_s;
    add(20019, "Refused", "").codeChannel = u"email"_s;
    for (auto& account : company.accounts) {
        if (account.email.isEmpty())
            account.email = u"refused%1@orvo.example"_s.arg(account.number - 20000);
        if (!account.codeChannel.isEmpty())
            account.refusal = 0; // codeChannel refuses the login until the code is entered
    }
    // This account needs both a code and a refusal. It is added after the loop, which would have
    // reset its refusal.
    auto& newWorker = add(20017, "Refused", "refused17@orvo.example");
    newWorker.refusal = int(Refusal::termsNotAccepted);
    newWorker.codeChannel = u"sms"_s;

    addInvitations(company);
    // Conferences::create() continues from the highest id, so the first one made by a client gets
    // 0x1a2d.
    company.conferences = {
        {.id = 0x1a2b, .name = u"Zespół"_s, .members = {12345, 67890, 11111}, .admins = {12345}},
        {.id = 0x1a2c, .name = u"Marketing"_s, .members = {12345, 22222}, .admins = {12345}},
    };
}

void addDemonstrationWithMessages(Company& company)
{
    static constexpr quint32 anna = 12345;
    static constexpr quint32 jan = 67890;
    static constexpr quint32 ewa = 11111;
    // No account has this number; it marks the texts that go to the conference.
    static constexpr quint32 team = 0;
    // The oldest text comes first, and the messages are added in this order.
    static constexpr struct {
        int minutesAgo;
        quint32 sender;
        quint32 receiver;
        const char* text;
    } texts[]{
        {190, anna, team, "Przenoszę spotkanie zespołu na piątek na 11:00. Pasuje wszystkim?"},
        {184, ewa, team, "Mnie pasuje."},
        {171, jan, team, "Mnie też. Przygotuję krótkie podsumowanie sprzedaży."},
        {122, ewa, anna, "Cześć, kończy nam się zielony lakier. Wystarczy najwyżej na trzy dni."},
        {118, anna, ewa, "Dzięki, że dajesz znać. Zamówić tyle, co zwykle?"},
        {117, ewa, anna, "Lepiej dwa razy tyle, przyszło duże zamówienie ze szkół."},
        {105, anna, ewa, "Dobrze, zaraz zadzwonię do dostawcy."},
        {46, jan, anna, "Dzień dobry! Wyniki za ubiegły miesiąc są gotowe."},
        {44, anna, jan, "Już? Świetnie. Jak wypadły?"},
        {42, jan, anna,
            "Lepiej niż rok temu: sprzedaliśmy o 18% więcej kredek, większość w ostatnich dwóch "
            "tygodniach."},
        {41, jan, anna, "Pokazać je wszystkim na spotkaniu?"},
        {40, anna, jan, "Tak, poproszę. I wyślij mi wcześniej tabelę, przeczytam ją w pociągu."},
        {10, jan, anna, "Będziesz ją mieć za dziesięć minut 👍"},
    };

    addDemonstrationCompany(company);
    // The first conference is the one whose members are exactly the three people who write here.
    // It exists only after the call above.
    const quint64 conference = company.conferences.first().id;
    const auto now = quint32(QDateTime::currentSecsSinceEpoch());
    for (const auto& [minutesAgo, sender, receiver, text] : texts) {
        // A message has either a receiver or a conference, and the other is 0. The time counts in
        // seconds: 190 minutes ago is now minus 11400.
        company.addMessage({.sender = sender,
            .receiver = receiver,
            .conference = receiver == team ? conference : 0,
            .time = now - quint32(minutesAgo) * 60,
            .text = QString::fromUtf8(text)});
    }
}

QString signInGuide(const Company& company)
{
    // The index is the account's refusal, so the order must not change. Number 9 has no text
    // because the demonstration account 20009 asks for a code instead.
    static constexpr const char* reasons[]{
        "",
        "the password is always wrong",
        "the token is not accepted",
        "the account is banned",
        "the account is blocked",
        "the account is deleted",
        "the password is a temporary one",
        "the terms must be accepted first",
        "the password has expired",
        "",
        "too many verification codes",
        "the account's type may not sign in",
        "the account must move into a company first",
        "the company's account is blocked",
        "the reason is unknown",
    };
    static constexpr int maxListed = 12;
    QString guide;
    QTextStream out(&guide);
    out << "Who can sign in, with the number or the address and the password \"" << password
        << "\":\n";
    int listed = 0;
    for (const auto& account : company.accounts) {
        // The counter comes after the two conditions and before the limit, so it ends as the
        // number of all accounts that can sign in, though only twelve are printed. With 15 of
        // them, the line below says 3 more.
        if (account.refusal == 0 && account.codeChannel.isEmpty() && ++listed <= maxListed)
            out << "  " << account.number << "  " << account.email << "  " << account.name << '\n';
    }
    if (listed > maxListed)
        out << "  and " << listed - maxListed << " more\n";
    QString newDevices;
    QString refusals;
    for (const auto& account : company.accounts) {
        // The two checks are independent: an account with both a code and a refusal appears in
        // both lists.
        if (!account.codeChannel.isEmpty())
            newDevices += u"  %1  by %2\n"_s.arg(account.number).arg(account.codeChannel);
        // The upper limit keeps the index inside the table. An account with a higher refusal is
        // left out of this list, and the condition above leaves it out of the first one too.
        if (account.refusal > 0 && account.refusal < int(std::size(reasons))) {
            const QString reason = QString::fromLatin1(reasons[account.refusal]);
            refusals += u"  %1  %2\n"_s.arg(account.number).arg(reason);
        }
    }
    if (!newDevices.isEmpty())
        out << "New devices are confirmed with the code " << verificationCode << ":\n"
            << newDevices;
    if (!refusals.isEmpty())
        out << "Who is refused:\n" << refusals;
    return guide;
}
