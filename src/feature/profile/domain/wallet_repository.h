#pragma once

#include "core/api/api_result.h"
#include "core/async/task.h"

// The wallets of people, into which others can pay.
class WalletRepository : public KeptAlive {
public:
    virtual Task<ApiResult<bool>> isWalletActive(QString number) = 0;

    // The picture of the code by which money reaches a wallet.
    virtual Task<ApiResult<QByteArray>> fetchWalletQr(QString number) = 0;
};
