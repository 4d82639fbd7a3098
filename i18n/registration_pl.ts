<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="pl">
<context>
    <name>AccountFailures</name>
    <message>
        <source>Invalid code. Generate the code again</source>
        <translation>Nieprawidłowy kod. Wygeneruj kod ponownie</translation>
    </message>
    <message>
        <source>Invalid code</source>
        <translation>Niepoprawny kod</translation>
    </message>
    <message>
        <source>Data verification failed, registration will not be completed. If the problem persists, contact the QV technical team via email %1</source>
        <translation>Nie udało się zweryfikować danych, rejestracja nie zostanie dokończona. Jeśli problem się powtarza, skontaktuj się z zespołem technicznym QV przez mail %1</translation>
    </message>
    <message>
        <source>The given email address is already in use</source>
        <translation>Podany adres e-mail jest już wykorzystany</translation>
    </message>
    <message>
        <source>SMS code sending limit exceeded, try later</source>
        <translation>Wyczerpano limit wysłanych kodów sms, spróbuj później</translation>
    </message>
    <message>
        <source>Registration limit for the given phone number exceeded</source>
        <translation>Wyczerpano limit rejestracji na podany numer telefonu</translation>
    </message>
    <message>
        <source>Registration cannot be completed due to your IP address, contact the QV technical team</source>
        <translation>Rejestracja nie może być dokończona z powodu twojego adresu IP, skontaktuj się z zespołem technicznym QV</translation>
    </message>
    <message>
        <source>The provided data cannot be used for registration, contact the QV technical team</source>
        <translation>Podane dane nie mogą być wykorzystane do rejestracji, skontaktuj się z zespołem technicznym QV</translation>
    </message>
    <message>
        <source>Organization Plan Person Limit Exceeded. Your organization has reached the maximum number of people allowed in the current plan. To invite new people, an upgrade is required.</source>
        <translation>Przekroczono Limit Osób w Planie Organizacji. Twoja organizacja osiągnęła maksymalną liczbę osób przewidzianą w bieżącym planie. Aby móc zapraszać nowe osoby, konieczne jest zwiększenie planu.</translation>
    </message>
</context>
<context>
    <name>CompanyDataForm</name>
    <message>
        <source>Provide your organization&apos;s data</source>
        <translation>Podaj dane swojej organizacji</translation>
    </message>
    <message>
        <source>As an administrator, you will have the ability to manage your organization&apos;s users.</source>
        <translation>Jako administrator będziesz miał możliwość zarządzania użytkownikami swojej organizacji.</translation>
    </message>
    <message>
        <source>Organization name</source>
        <translation>Nazwa organizacji</translation>
    </message>
    <message>
        <source>Website</source>
        <translation>Strona www</translation>
    </message>
    <message>
        <source>Industry</source>
        <translation>Branża</translation>
    </message>
    <message>
        <source>Sub-industry</source>
        <translation>Podbranża</translation>
    </message>
    <message>
        <source>Email will allow us to stay in touch with you for administrative matters.</source>
        <translation>E-mail pozwoli nam być z Tobą w kontakcie 
w sprawach administracyjnych.</translation>
    </message>
    <message>
        <source>Organization email</source>
        <translation>E-mail organizacji</translation>
    </message>
    <message>
        <source>The NIP number will facilitate settlements and company identification.</source>
        <translation>Nr NIP ułatwi rozliczenia 
i identyfikację firmy.</translation>
    </message>
    <message>
        <source>NIP</source>
        <translation>NIP</translation>
    </message>
    <message>
        <source>Provide the organization&apos;s address &lt;optional&gt;(optional)&lt;/optional&gt;</source>
        <translation>Podaj adres organizacji &lt;optional&gt;(opcjonalnie)&lt;/optional&gt;</translation>
    </message>
    <message>
        <source>Postal code</source>
        <translation>Kod pocztowy</translation>
    </message>
    <message>
        <source>Street</source>
        <translation>Ulica</translation>
    </message>
    <message>
        <source>Building and apartment number</source>
        <translation>Nr budynku i lokalu</translation>
    </message>
</context>
<context>
    <name>CompanySignUpPage</name>
    <message>
        <source>Fill out the form and start business communication</source>
        <translation>Uzupełnij formularz i rozpocznij komunikację firmową</translation>
    </message>
    <message>
        <source>Verify phone number</source>
        <translation>Zweryfikuj numer telefonu</translation>
    </message>
    <message>
        <source>Verify email address</source>
        <translation>Zweryfikuj adres e-mail</translation>
    </message>
</context>
<context>
    <name>ConfirmCodeStep</name>
    <message>
        <source>Resend</source>
        <translation>Wyślij ponownie</translation>
    </message>
    <message>
        <source>Next</source>
        <translation>Dalej</translation>
    </message>
</context>
<context>
    <name>ConfirmEmailStep</name>
    <message>
        <source>Last step!</source>
        <translation>Ostatni krok!</translation>
    </message>
    <message>
        <source>We have sent an activation code to your email address &lt;bold&gt;%1&lt;/bold&gt;. Enter it to continue.</source>
        <translation>Na Twój adres e-mail &lt;bold&gt;%1&lt;/bold&gt; przesłaliśmy kod aktywacyjny. Wpisz go, aby kontynuować.</translation>
    </message>
    <message>
        <source>Activation code</source>
        <translation>Kod aktywacyjny</translation>
    </message>
    <message>
        <source>Didn&apos;t receive an email?</source>
        <translation>E-mail nie przyszedł?</translation>
    </message>
</context>
<context>
    <name>ConfirmPhoneStep</name>
    <message>
        <source>An SMS code has been sent to the phone number provided in the previous step. Enter it below</source>
        <translation>Na podany we wcześniejszym kroku numer telefonu został wysłany kod SMS. Wpisz go poniżej</translation>
    </message>
    <message>
        <source>SMS code</source>
        <translation>Kod SMS</translation>
    </message>
    <message>
        <source>Didn&apos;t receive an SMS?</source>
        <translation>SMS nie przyszedł?</translation>
    </message>
</context>
<context>
    <name>CreateAccountStep</name>
    <message>
        <source>Create account</source>
        <translation>Utwórz konto</translation>
    </message>
</context>
<context>
    <name>PersonalDataForm</name>
    <message>
        <source>Provide your details</source>
        <translation>Podaj swoje dane</translation>
    </message>
    <message>
        <source>As an administrator, you will have the ability to manage your organization&apos;s users.</source>
        <translation>Jako administrator będziesz miał możliwość zarządzania użytkownikami swojej organizacji.</translation>
    </message>
    <message>
        <source>First name</source>
        <translation>Imię</translation>
    </message>
    <message>
        <source>Last name</source>
        <translation>Nazwisko</translation>
    </message>
    <message>
        <source>Email</source>
        <translation>E-mail</translation>
    </message>
    <message>
        <source>In the following steps, we will ask you to verify the provided phone number and email address.</source>
        <translation>W kolejnych krokach poprosimy Cię o weryfikację podanych numeru telefonu oraz adresu e-mail.</translation>
    </message>
    <message>
        <source>Create a password for your account</source>
        <translation>Utwórz hasło do swojego konta</translation>
    </message>
    <message>
        <source>The password should be at least 8 characters long (including at least two types from the set: letter, number, special characters)</source>
        <translation>Hasło powinno mieć minimum 8 znaków (w tym przynajmniej dwa typy ze zbioru: litera, cyfra, znaki specjalne)</translation>
    </message>
    <message>
        <source>Password</source>
        <translation>Hasło</translation>
    </message>
    <message>
        <source>Repeat password</source>
        <translation>Powtórz hasło</translation>
    </message>
    <message>
        <source>Consent is required</source>
        <translation>Konieczne jest wyrażenie zgód</translation>
    </message>
</context>
<context>
    <name>SchemeChoiceSuccessPage</name>
    <message>
        <source>Congratulations! You can now use Orvo!</source>
        <translation>Gratulacje! Od teraz możesz korzystać z Orvo!</translation>
    </message>
</context>
</TS>
