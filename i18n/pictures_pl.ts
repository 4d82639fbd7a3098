<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="pl">
<context>
    <name>ImageCropView</name>
    <message>
        <source>Arrow keys move the picture, plus and minus zoom it.</source>
        <translation>Strzałki przesuwają zdjęcie, plus i minus zmieniają jego wielkość.</translation>
    </message>
</context>
</TS>
