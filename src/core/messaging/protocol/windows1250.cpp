#include "core/messaging/protocol/windows1250.h"

#include "core/messaging/protocol/packet_cursors.h"

#include <algorithm>

// The bytes from 0x80 on.
static constexpr char16_t upperHalf[] = //
    u"€?‚?„…†‡?‰Š‹ŚŤŽŹ"
    u"?‘’“”•–—?™š›śťžź"
    u"\u00A0ˇ˘Ł¤Ą¦§¨©Ş«¬\u00AD®Ż"
    u"°±˛ł´µ¶·¸ąş»Ľ˝ľż"
    u"ŔÁÂĂÄĹĆÇČÉĘËĚÍÎĎ"
    u"ĐŃŇÓÔŐÖ×ŘŮÚŰÜÝŢß"
    u"ŕáâăäĺćçčéęëěíîď"
    u"đńňóôőö÷řůúűüýţ˙";

QString decodeWindows1250(QByteArrayView bytes)
{
    if (bytes.contains('\0'))
        throw ProtocolError(QStringLiteral("A zero byte in a Windows-1250 text"));
    QString text(bytes.size(), Qt::Uninitialized);
    std::ranges::transform(bytes, text.begin(), [](char byte) {
        const auto code = quint8(byte);
        return QChar(code < 0x80 ? char16_t(code) : upperHalf[code - 0x80]);
    });
    return text;
}
