#include "core/messaging/protocol/incoming_packet_decoder.h"

// Feeds the decoders whatever the fuzzer invents, once as a whole message and once as the payload
// of the kind that the first byte names. Build the target and run it with
//   incoming_packets_fuzzer -malloc_limit_mb=16 -max_total_time=600 FOLDER
extern "C" int LLVMFuzzerTestOneInput(const char* data, size_t size)
{
    static const auto silence
        = qInstallMessageHandler([](QtMsgType, const QMessageLogContext&, const QString&) { });
    Q_UNUSED(silence)

    const QByteArray bytes(data, qsizetype(size));
    for (const auto& raw : splitMessage(bytes))
        (void)decodePacket(raw);
    if (size > 0)
        (void)decodePacket({quint8(data[0]), bytes.sliced(1)});
    return 0;
}
