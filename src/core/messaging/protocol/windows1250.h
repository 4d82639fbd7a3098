#pragma once

#include <QString>

// Text in the code page of Central Europe. The five bytes that it leaves open become "?";
// a zero byte is a ProtocolError.
QString decodeWindows1250(QByteArrayView bytes);
