<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="pl">
<context>
    <name>AttachmentActions</name>
    <message>
        <source>File has been saved</source>
        <translation>Plik został zapisany</translation>
    </message>
    <message>
        <source>File has been copied</source>
        <translation>Plik został skopiowany</translation>
    </message>
    <message>
        <source>Link has been copied</source>
        <translation>Link został skopiowany</translation>
    </message>
    <message>
        <source>Download</source>
        <translation>Pobierz</translation>
    </message>
    <message>
        <source>Copy link</source>
        <translation>Skopiuj link</translation>
    </message>
</context>
<context>
    <name>ClipboardSendConfirmDialog</name>
    <message>
        <source>Clipboard</source>
        <translation>Schowek</translation>
    </message>
    <message>
        <source>Confirm sending clipboard content:</source>
        <translation>Potwierdzenie wysłania zawartości schowka:</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>Anuluj</translation>
    </message>
    <message>
        <source>Send</source>
        <translation>Wyślij</translation>
    </message>
</context>
<context>
    <name>ImageViewerDialog</name>
    <message>
        <source>Close</source>
        <translation>Zamknij</translation>
    </message>
</context>
</TS>
