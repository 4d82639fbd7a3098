<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="pl">
<context>
    <name>CopyOnTap</name>
    <message>
        <source>Copy</source>
        <translation>Skopiuj</translation>
    </message>
    <message>
        <source>Options</source>
        <translation>Opcje</translation>
    </message>
</context>
<context>
    <name>DatePickerSheet</name>
    <message>
        <source>Choose Date</source>
        <translation>Wybierz datę</translation>
    </message>
    <message>
        <source>Confirm</source>
        <translation>Zatwierdź</translation>
    </message>
</context>
<context>
    <name>OptionsSheet</name>
    <message>
        <source>Close</source>
        <translation>Zamknij</translation>
    </message>
</context>
<context>
    <name>PermissionDeniedDialog</name>
    <message>
        <source>Orvo has not received access to photos or videos. To enable access, tap Settings and turn on Photos.</source>
        <translation>Orvo nie otrzymało dostępu do zdjęć ani wideo. Aby włączyć dostęp, stuknij Ustawienia i włącz Zdjęcia.</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>Anuluj</translation>
    </message>
    <message>
        <source>Settings</source>
        <translation>Ustawienia</translation>
    </message>
</context>
<context>
    <name>PhonePageHeader</name>
    <message>
        <source>Back</source>
        <translation>Wróć</translation>
    </message>
</context>
<context>
    <name>SwipeToRemove</name>
    <message>
        <source>Remove</source>
        <translation>Usuń</translation>
    </message>
</context>
</TS>
