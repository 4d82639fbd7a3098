#include "core/api/result_body.h"
#include "core/messaging/protocol/incoming_packet_decoder.h"
#include "core/messaging/protocol/packet_text.h"
#include "core/messaging/socket/server_discovery.h"
#include "local_backend/server_frames.h"
#include "tests/split_message.h"

static void readPacket(const RawPacket& raw)
{
    const auto packets = decodePacket(raw);
    if (!packets)
        return;
    for (const ServerPacket& packet : *packets)
        (void)packetText(packet);
}

static void readReply(const QByteArray& body)
{
    const auto readResult = [](const QJsonObject& result) {
        const JsonFields fields(result);
        return fields.optionalInteger(QStringLiteral("a")).value_or(0)
            + fields.optionalTexts(QStringLiteral("b")).value_or(QStringList()).size();
    };
    (void)decodeResultBody(readResult, body);
    (void)responseToResult({.status = 500, .body = body});
}

// Passes the fuzzer's input to all functions that read bytes from outside: the packet decoders, the
// readers of HTTP replies and the readers of the local back end. The decoders get the input twice:
// as a whole message, and as a type code of one byte with its payload. Build the target and run it
// with
//   incoming_packets_fuzzer -malloc_limit_mb=16 -max_total_time=600 FOLDER
extern "C" int LLVMFuzzerTestOneInput(const char* data, size_t size)
{
    static const auto silence
        = qInstallMessageHandler([](QtMsgType, const QMessageLogContext&, const QString&) { });
    Q_UNUSED(silence)

    const QByteArray bytes(data, qsizetype(size));
    for (const RawPacket& raw : splitMessage(bytes))
        readPacket(raw);
    if (size > 0)
        readPacket({quint8(data[0]), bytes.sliced(1)});

    readReply(bytes);
    (void)parseServerAddress(QString::fromUtf8(bytes));

    for (const Frame& frame : framesOf(bytes))
        (void)textOfUserId(FieldReader(frame.payload).text(2));
    (void)textOfUserId(FieldReader(bytes).text(2));
    return 0;
}
