<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="pl">
<context>
    <name>AddPersonGateCubit</name>
    <message>
        <source>An error occurred. Please try again later</source>
        <translation>Wystąpił błąd. Spróbuj ponownie później</translation>
    </message>
</context>
<context>
    <name>AddUserToGroupDialog</name>
    <message>
        <source>Add user
to group</source>
        <translation>Dodaj użytkownika
do grupy</translation>
    </message>
</context>
<context>
    <name>InvoiceDataForm</name>
    <message>
        <source>Company Name / Full Name</source>
        <translation>Nazwa firmy / Imię i nazwisko</translation>
    </message>
    <message>
        <source>Email</source>
        <translation>Email</translation>
    </message>
    <message>
        <source>Country</source>
        <translation>Kraj</translation>
    </message>
    <message>
        <source>ZIP Code</source>
        <translation>Kod pocztowy</translation>
    </message>
    <message>
        <source>City</source>
        <translation>Miasto</translation>
    </message>
    <message>
        <source>Address (street, building number, unit)</source>
        <translation>Adres (ulica, nr budynku, lokal)</translation>
    </message>
    <message>
        <source>Fill out if invoicing to a company</source>
        <translation>Wypełnij, jeśli bierzesz fakturę na firmę</translation>
    </message>
    <message>
        <source>VAT/NIP</source>
        <translation>NIP/VAT</translation>
    </message>
    <message>
        <source>For a company invoice, the VAT/NIP field must be completed</source>
        <translation>W przypadku faktury na firmę pole NIP/VAT jest niezbędne do wypełnienia</translation>
    </message>
</context>
<context>
    <name>InvoiceOverdueBox</name>
    <message>
        <source>today</source>
        <translation>dzisiaj</translation>
    </message>
    <message numerus="yes">
        <source>%n days ago</source>
        <translation>
            <numerusform>%n dzień temu</numerusform>
            <numerusform>%n dni temu</numerusform>
            <numerusform>%n dni temu</numerusform>
        </translation>
    </message>
    <message>
        <source>Your invoice was due %1. Free accounts until it is paid: %2.</source>
        <translation>Termin płatności faktury minął %1. Liczba darmowych kont do czasu opłacenia: %2.</translation>
    </message>
</context>
<context>
    <name>PackageCard</name>
    <message>
        <source>Active</source>
        <translation>Aktywny</translation>
    </message>
    <message>
        <source>Unpaid</source>
        <translation>Nieopłacony</translation>
    </message>
    <message>
        <source>Monthly</source>
        <translation>Miesięcznie</translation>
    </message>
    <message>
        <source>Yearly (2 months free)</source>
        <translation>Rocznie (2 m-ce gratis)</translation>
    </message>
    <message>
        <source>Number of Accounts:</source>
        <translation>Liczba kont:</translation>
    </message>
    <message>
        <source>Extend</source>
        <translation>Przedłuż</translation>
    </message>
    <message>
        <source>Activate</source>
        <translation>Aktywuj</translation>
    </message>
</context>
<context>
    <name>PackagePriceView</name>
    <message>
        <source>Lowest price in 30 days: %1 PLN net + %2% VAT</source>
        <translation>Najniższa cena z 30 dni: %1 zł netto + %2% VAT</translation>
    </message>
    <message>
        <source>Regular price: %1 PLN net + %2% VAT</source>
        <translation>Cena regularna: %1 zł netto + %2% VAT</translation>
    </message>
    <message>
        <source>Free</source>
        <translation>Bezpłatny</translation>
    </message>
    <message>
        <source>/ net month + %1% VAT</source>
        <translation>/ netto mies. + %1% VAT</translation>
    </message>
    <message>
        <source>/ net year + %1% VAT</source>
        <translation>/ netto rok + %1% VAT</translation>
    </message>
</context>
<context>
    <name>PackageStatusCard</name>
    <message>
        <source>You have no more accounts to use.</source>
        <translation>Nie masz więcej kont do użycia.</translation>
    </message>
    <message numerus="yes">
        <source>You have only %n accounts left to use.</source>
        <translation>
            <numerusform>Zostało Ci tylko %n konto do użycia.</numerusform>
            <numerusform>Zostały Ci tylko %n konta do użycia.</numerusform>
            <numerusform>Zostało Ci tylko %n kont do użycia.</numerusform>
        </translation>
    </message>
    <message>
        <source>Status</source>
        <translation>Status</translation>
    </message>
    <message>
        <source>Unpaid</source>
        <translation>Nieopłacony</translation>
    </message>
    <message>
        <source>Active</source>
        <translation>Aktywny</translation>
    </message>
    <message>
        <source>until %1</source>
        <translation>do %1</translation>
    </message>
    <message>
        <source>forever</source>
        <translation>na zawsze</translation>
    </message>
    <message numerus="yes">
        <source>(%n days until subscription expires)</source>
        <translation>
            <numerusform>(%n dzień do wygaszenia subskrypcji)</numerusform>
            <numerusform>(%n dni do wygaszenia subskrypcji)</numerusform>
            <numerusform>(%n dni do wygaszenia subskrypcji)</numerusform>
        </translation>
    </message>
    <message>
        <source>Account Pool</source>
        <translation>Pula kont</translation>
    </message>
    <message>
        <source>&lt;bold&gt;%1 Used&lt;/bold&gt; of %2 accounts</source>
        <translation>&lt;bold&gt;Użyto %1&lt;/bold&gt; z %2 kont</translation>
    </message>
    <message>
        <source>Available Packages</source>
        <translation>Dostępne pakiety</translation>
    </message>
</context>
<context>
    <name>PackagesPage</name>
    <message>
        <source>Current Package</source>
        <translation>Aktualny pakiet</translation>
    </message>
    <message>
        <source>Something went wrong, try again.</source>
        <translation>Coś poszło nie tak, spróbuj ponownie.</translation>
    </message>
</context>
<context>
    <name>PackagesView</name>
    <message>
        <source>Other packages</source>
        <translation>Pozostałe pakiety</translation>
    </message>
</context>
<context>
    <name>PaymentStatusDialog</name>
    <message>
        <source>Processing Payment</source>
        <translation>Przetwarzanie płatności</translation>
    </message>
    <message>
        <source>Do not close this window until the payment process is complete</source>
        <translation>Nie zamykaj tego okna, dopóki nie skończy się proces płatności</translation>
    </message>
    <message>
        <source>Payment processed successfully</source>
        <translation>Proces płatności przebiegł pomyślnie</translation>
    </message>
    <message>
        <source>An error occurred during the payment process</source>
        <translation>Wystąpił błąd podczas przetwarzania płatności</translation>
    </message>
    <message>
        <source>Close</source>
        <translation>Zamknij</translation>
    </message>
</context>
<context>
    <name>VatInvoiceCheckbox</name>
    <message>
        <source>I want a VAT invoice for a company/individual</source>
        <translation>Chcę Fakturę VAT na firmę/osobę prywatną</translation>
    </message>
</context>
</TS>
