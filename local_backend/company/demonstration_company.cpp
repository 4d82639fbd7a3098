#include "company/demonstration_company.h"

#include <QTextStream>

using namespace Qt::StringLiterals;

static const QString password = u"orvo"_s;

void addDemonstrationCompany(Company& company)
{
    const auto add = [&](quint32 number, const char* name, const char* email) -> Account& {
        Account account;
        account.number = number;
        account.name = QString::fromUtf8(name);
        account.email = QString::fromLatin1(email);
        account.phone = u"+48 6001%1"_s.arg(number);
        account.password = password;
        company.accounts.push_back(account);
        return company.accounts.back();
    };
    company.organizations = {{.name = u"Kolorowe Kredki"_s, .admin = 12345}};
    company.departments = {{.id = 1010, .name = u"Kolorowe Kredki"_s, .order = 1},
        {.id = 1011, .name = u"Biuro"_s, .parent = 1010, .order = 1},
        {.id = 1012, .name = u"Produkcja"_s, .parent = 1010, .order = 2},
        {.id = 1013, .name = u"Lakiernia"_s, .parent = 1012, .order = 1}};
    const auto employ = [&](Account& account, qint64 department, const char* profession,
                            const char* city, int picture = 0) {
        account.department = department;
        account.profession = QString::fromUtf8(profession);
        account.city = QString::fromUtf8(city);
        account.picture = picture;
    };
    employ(add(12345, "Anna Łęcka", "anna@orvo.example"), 1010, "Prezes", "Łódź", 1);
    employ(add(67890, "Jan Zieliński", "jan@orvo.example"), 1011, "Księgowy", "Gdańsk", 1);
    employ(add(11111, "Ewa Nowak", "ewa@orvo.example"), 1012, "Kierowniczka zmiany", "Kraków");
    employ(add(22222, "Piotr Wiśniewski", "piotr@orvo.example"), 1013, "Lakiernik", "Łódź");
    company.find(12345)->hasAssistant = true;
    company.find(22222)->contactsOnly = true;
    add(33333, "Zofia Mazur", "zofia@klient.example").city = u"Poznań"_s; // a customer
    auto& helper = add(44444, "Pomocnik", "pomocnik@orvo.example");
    employ(helper, 1011, "", "");
    helper.isBot = true;

    // One account for each reason that a login can be refused for; clients don't know the last one.
    for (int reason = 1; reason <= 14; ++reason)
        add(20000 + reason, "Refused", "").refusal = reason;
    company.find(20009)->codeChannel = u"sms"_s;
    add(20019, "Refused", "").codeChannel = u"email"_s;
    for (auto& account : company.accounts) {
        if (account.email.isEmpty())
            account.email = u"refused%1@orvo.example"_s.arg(account.number - 20000);
        if (!account.codeChannel.isEmpty())
            account.refusal = 0; // only until the installation is known
    }
    auto& newWorker = add(20017, "Refused", "refused17@orvo.example");
    newWorker.refusal = int(Refusal::termsNotAccepted);
    newWorker.codeChannel = u"sms"_s;

    company.groups = {
        {.id = 0x1a2b, .name = u"Zespół"_s, .members = {12345, 67890, 11111}, .admins = {12345}},
        {.id = 0x1a2c, .name = u"Marketing"_s, .members = {12345, 22222}, .admins = {12345}},
    };
}

QString signInGuide(const Company& company)
{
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
    QString guide;
    QTextStream out(&guide);
    out << "Who can sign in, with the number or the address and the password \"" << password
        << "\":\n";
    int listed = 0;
    for (const auto& account : company.accounts) {
        if (account.refusal == 0 && account.codeChannel.isEmpty() && ++listed <= 10)
            out << "  " << account.number << "  " << account.email << "  " << account.name << '\n';
    }
    if (listed > 10)
        out << "  and " << listed - 10 << " more\n";
    out << "New devices are confirmed with the code " << verificationCode << ":\n";
    for (const auto& account : company.accounts) {
        if (!account.codeChannel.isEmpty())
            out << "  " << account.number << "  by " << account.codeChannel << '\n';
    }
    out << "Who is refused:\n";
    for (const auto& account : company.accounts) {
        if (account.refusal > 0 && account.refusal < int(std::size(reasons)))
            out << "  " << account.number << "  " << reasons[account.refusal] << '\n';
    }
    return guide;
}
