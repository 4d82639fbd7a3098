#include "core/messaging/protocol/incoming_packet_decoder.h"
#include "core/messaging/protocol/outgoing_packet_encoder.h"

#include <QElapsedTimer>
#include <QTextStream>

// 100,000 texts of 200 bytes, a thousand to a message: how long until all are typed packets and
// their acknowledgements lie ready to be sent.
int main()
{
    static constexpr int textsInMessage = 1000;
    static constexpr int messages = 100;

    const auto fields = QByteArray::fromHex("0A0700053637383930 1004 1809 2500F15365 2AC801")
        + QByteArray(200, 'a') + QByteArray::fromHex("490200000000000010 590001000000000010");
    const auto message = frameRawPacket({126, fields}).repeated(textsInMessage);

    QElapsedTimer time;
    time.start();
    qsizetype acknowledged = 0;
    for (int i = 0; i < messages; ++i) {
        for (const auto& raw : splitMessage(message)) {
            const auto packets = decodePacket(raw).value();
            const auto& text = std::get<QVServerTextMessage>(packets.front());
            const auto ack = encodePacket(
                CliAckGenericPacket{QVAcknowledgeType::ackTypeTextMessage, text.seqNumber});
            acknowledged += frameRawPacket(ack.value()).isEmpty() ? 0 : 1;
        }
    }
    QTextStream(stdout) << acknowledged << " texts decoded and acknowledged: " << time.elapsed()
                        << " ms\n";
}
