#pragma once

#include "core/api/api_result.h"
#include "core/async/task.h"

// The wallets of users, to which other people can send money.
class WalletRepository : public KeptAlive {
public:
    virtual Task<ApiResult<bool>> isWalletActive(QString number) = 0;

    // Returns the picture of the QR code for payments to the wallet.
    virtual Task<ApiResult<QByteArray>> fetchWalletQr(QString number) = 0;
};
