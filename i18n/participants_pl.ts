<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="pl">
<context>
    <name>CallParticipantsDialog</name>
    <message>
        <source>Members of the call</source>
        <translation>Uczestnicy połączenia</translation>
    </message>
</context>
<context>
    <name>CallParticipantsPage</name>
    <message>
        <source>Members of the call</source>
        <translation>Uczestnicy połączenia</translation>
    </message>
</context>
<context>
    <name>GroupParticipantsDialog</name>
    <message>
        <source>Participants</source>
        <translation>Uczestnicy</translation>
    </message>
</context>
<context>
    <name>GroupParticipantsPage</name>
    <message>
        <source>Participants</source>
        <translation>Uczestnicy</translation>
    </message>
</context>
<context>
    <name>ParticipantView</name>
    <message>
        <source>Close group</source>
        <translation>Zamknij grupę</translation>
    </message>
    <message>
        <source>Leave group</source>
        <translation>Opuść grupę</translation>
    </message>
    <message>
        <source>Remove from group</source>
        <translation>Usuń z grupy</translation>
    </message>
    <message>
        <source>(admin)</source>
        <translation>(admin)</translation>
    </message>
</context>
<context>
    <name>RemoveParticipantConfirmDialog</name>
    <message>
        <source>Close group</source>
        <translation>Zamknięcie grupy</translation>
    </message>
    <message>
        <source>Are you sure you want to end the conversation in the entire group?</source>
        <translation>Czy na pewno chcesz zakończyć konwersację w całej grupie?</translation>
    </message>
    <message>
        <source>Group has been closed.</source>
        <translation>Grupa została zamknięta.</translation>
    </message>
    <message>
        <source>Remove participant from group</source>
        <translation>Usunięcie uczestnika z grupy</translation>
    </message>
    <message>
        <source>Are you sure you want to remove this participant from the group?</source>
        <translation>Czy na pewno chcesz usunąć uczestnika z grupy?</translation>
    </message>
    <message>
        <source>Participant has been removed from group.</source>
        <translation>Użytkownik został wypisany z grupy.</translation>
    </message>
    <message>
        <source>Leaving the group</source>
        <translation>Opuszczenie grupy</translation>
    </message>
    <message>
        <source>Do you want to leave the group and stop receiving messages?</source>
        <translation>Czy chcesz opuścić grupę i przestać otrzymywać wiadomości?</translation>
    </message>
    <message>
        <source>The user has left the group.</source>
        <translation>Użytkownik opuścił grupę.</translation>
    </message>
    <message>
        <source>Yes, remove</source>
        <translation>Tak, usuń</translation>
    </message>
    <message>
        <source>No</source>
        <translation>Nie</translation>
    </message>
    <message>
        <source>An error occurred while removing the user.
You have probably been removed from the group or group is closed.</source>
        <translation>Wystąpił błąd podczas usuwania użytkownika/grupy.
Prawdopodobnie osoba jest wypisana z grupy lub grupa jest zamknięta.</translation>
    </message>
</context>
<context>
    <name>RemoveParticipantCubit</name>
    <message>
        <source>The administrator %1 has closed the group.</source>
        <translation>Administrator %1 zamknął grupę.</translation>
    </message>
    <message>
        <source>The administrator %1 has removed the user %2 from the group.</source>
        <translation>Administrator %1 usunął użytkownika %2 z grupy.</translation>
    </message>
    <message>
        <source>The user %1 has left the group.</source>
        <translation>Użytkownik %1 opuścił grupę.</translation>
    </message>
</context>
</TS>
