#pragma once

#include "core/di/service_container.h"
#include "core/state/state_holder.h"
#include "feature/profile/domain/wallet_repository.h"

#include <QtQml/qqmlregistration.h>

// The QR code of a user's wallet, as a data URL. Empty until it is loaded.
class WalletQrCubit : public StateHolder<QString> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString state READ state NOTIFY stateChanged)

public:
    explicit WalletQrCubit(QObject* parent = nullptr)
        : StateHolder({}, parent)
    {
    }

    Q_INVOKABLE void loadWalletQr(const QString& userId)
    {
        deliver(services().resolve<WalletRepository>()->fetchWalletQr(userId), this,
            [this](const ApiResult<QByteArray>& picture) {
                if (picture)
                    emit(QStringLiteral("data:image/png;base64,")
                        + QString::fromLatin1(picture->toBase64()));
            });
    }
};
