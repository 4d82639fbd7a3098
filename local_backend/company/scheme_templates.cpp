#include "company/scheme_templates.h"

using namespace Qt::StringLiterals;

const QList<SchemeTemplate>& schemeTemplates(bool inEnglish)
{
    static const QList<SchemeTemplate> polish{
        {u"Mała firma"_s, {u"Zarząd"_s, u"Biuro"_s, u"Sprzedaż"_s, u"Serwis"_s}},
        {u"Firma z działami"_s,
            {u"Zarząd"_s, u"Administracja/Kadry"_s, u"Administracja/Księgowość"_s,
                u"Handel/Sprzedaż"_s, u"Handel/Marketing"_s, u"Handel/Obsługa klienta"_s,
                u"Informatyka"_s}},
        {u"Zakład produkcyjny"_s,
            {u"Zarząd"_s, u"Biuro/Kadry i płace"_s, u"Biuro/Zakupy"_s, u"Biuro/Sprzedaż"_s,
                u"Zakład/Produkcja/Zmiana 1"_s, u"Zakład/Produkcja/Zmiana 2"_s,
                u"Zakład/Produkcja/Zmiana 3"_s, u"Zakład/Utrzymanie ruchu"_s, u"Zakład/Magazyn"_s}},
        {u"Sieć sklepów"_s,
            {u"Centrala/Zarząd"_s, u"Centrala/Zakupy"_s, u"Centrala/Marketing"_s,
                u"Region północny/Sklep 1"_s, u"Region północny/Sklep 2"_s,
                u"Region południowy/Sklep 3"_s, u"Region południowy/Sklep 4"_s}},
    };
    static const QList<SchemeTemplate> english{
        {u"Small company"_s, {u"Management"_s, u"Office"_s, u"Sales"_s, u"Service"_s}},
        {u"Company with departments"_s,
            {u"Management"_s, u"Administration/Human resources"_s, u"Administration/Accounting"_s,
                u"Trade/Sales"_s, u"Trade/Marketing"_s, u"Trade/Customer service"_s, u"IT"_s}},
        {u"Factory"_s,
            {u"Management"_s, u"Office/Human resources"_s, u"Office/Purchasing"_s,
                u"Office/Sales"_s, u"Plant/Production/Shift 1"_s, u"Plant/Production/Shift 2"_s,
                u"Plant/Production/Shift 3"_s, u"Plant/Maintenance"_s, u"Plant/Warehouse"_s}},
        {u"Chain of shops"_s,
            {u"Head office/Management"_s, u"Head office/Purchasing"_s, u"Head office/Marketing"_s,
                u"Northern region/Shop 1"_s, u"Northern region/Shop 2"_s,
                u"Southern region/Shop 3"_s, u"Southern region/Shop 4"_s}},
    };
    return inEnglish ? english : polish;
}

SchemeTemplate plainScheme(bool inEnglish)
{
    return {{}, {inEnglish ? u"Employees"_s : u"Pracownicy"_s}};
}
