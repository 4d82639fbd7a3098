/*
 * Reaches wallets through two HTTP clients, one for the status and one for the QR code, whose path
 * is built from a template for each request.
 */
#pragma once

#include "core/api/api_http_client.h"
#include "feature/profile/domain/wallet_repository.h"

class RestWallet : public WalletRepository {
public:
    // "{id}" in `codePath` is replaced with the user's number.
    RestWallet(ApiHttpClient statuses, ApiHttpClient codes, QString codePath)
        : m_statuses(std::move(statuses))
        , m_codes(std::move(codes))
        , m_codePath(std::move(codePath))
    {
    }

    Task<ApiResult<bool>> isWalletActive(QString number) override;
    Task<ApiResult<QByteArray>> fetchWalletQr(QString number) override;

private:
    ApiHttpClient m_statuses;
    ApiHttpClient m_codes;
    QString m_codePath;
};
