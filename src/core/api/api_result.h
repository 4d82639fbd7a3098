#pragma once

#include <QString>
#include <QStringList>

#ifndef Q_MOC_RUN
#include <concepts>
#include <exception>
#include <expected>
#include <functional>
#include <memory>
#include <optional>
#include <type_traits>
#endif

// The base of all expected failures. Each feature derives its own types.
class AppFailure : public std::exception {
public:
    // For the log, which also contains the name of the type.
    const char* what() const noexcept override { return ""; }

    // The text for the user, in the language of the interface. Null: the view shows its text for
    // unknown errors. Empty: it shows no text, because it reacts in another way.
    virtual std::optional<QString> message() const { return {}; }

    // Whether the server may have carried out the request in spite of the failure.
    virtual bool mayHaveHappened() const { return true; }
};

// The status of the reply isn't 2xx.
class HttpFailure : public AppFailure {
public:
    int statusCode = 0;

    const char* what() const noexcept override { return m_printed.constData(); }
    bool mayHaveHappened() const override { return statusCode < 400 || statusCode >= 500; }

protected:
    HttpFailure(int code, const QString& printed)
        : statusCode(code)
        , m_printed(printed.toUtf8())
    {
    }

private:
    QByteArray m_printed;
};

// The content of a service's error reply. The meaning of the numbers depends on the service.
struct ApiErrorDetails {
    qint64 status = 0;
    std::optional<qint64> trialsLeft;
    std::optional<qint64> appStatus;
    std::optional<QString> errorMsg;
    std::optional<QStringList> invalidFields;

    bool operator==(const ApiErrorDetails&) const = default;
};

class HttpErrorBodyFailure : public HttpFailure, public ApiErrorDetails {
public:
    HttpErrorBodyFailure(int code, ApiErrorDetails details);
};

class HttpStatusFailure : public HttpFailure {
public:
    explicit HttpStatusFailure(int code);
};

// There was no reply: no network, an unknown host, a refused certificate or a timeout.
class NoReplyFailure : public AppFailure { };

// The reply doesn't have the expected content.
class UnreadableReplyFailure : public AppFailure {
public:
    explicit UnreadableReplyFailure(const QString& reason)
        : m_reason(reason.toUtf8())
    {
    }
    const char* what() const noexcept override { return m_reason.constData(); }

private:
    QByteArray m_reason;
};

class UnknownFailure : public AppFailure { };

// The request wasn't sent: there is no connection, and the request doesn't wait for one.
class NotSentFailure : public AppFailure {
public:
    bool mayHaveHappened() const override { return false; }
};

// The request needs a signed-in user, but there is none.
class ApiUnauthorizedException : public NotSentFailure { };

// Contains a failure of any type. Copies share it.
class ApiFailure {
public:
    template <std::derived_from<AppFailure> Kind>
    ApiFailure(Kind failure)
        : error(std::make_shared<const Kind>(std::move(failure)))
        , reason(error)
        , mayHaveHappened(error->mayHaveHappened())
    {
    }

    // Returns null if the failure has another type.
    template <std::derived_from<AppFailure> Kind>
    const Kind* as() const
    {
        return dynamic_cast<const Kind*>(error.get());
    }

    // Whether the failure has the type `Failure` and this kind.
    template <std::derived_from<AppFailure> Failure>
    bool is(typename Failure::Kind kind) const
    {
        const auto* failure = as<Failure>();
        return failure && failure->kind == kind;
    }

    // Whether both are copies of the same failure.
    bool operator==(const ApiFailure&) const = default;

    std::shared_ptr<const AppFailure> error;

    // For the log: the original failure, which mapFailure() keeps.
    std::shared_ptr<const AppFailure> reason;

    // Whether the requested change may have happened in spite of the failure. It hasn't if the
    // request wasn't sent or the service refused it.
    bool mayHaveHappened;
};

// The result of a call or its failure.
template <class T = void>
class [[nodiscard]] ApiResult : public std::expected<T, ApiFailure> {
public:
    using std::expected<T, ApiFailure>::expected;

    ApiResult(ApiFailure failure)
        : std::expected<T, ApiFailure>(std::unexpect, std::move(failure))
    {
    }

    template <std::derived_from<AppFailure> Kind>
    ApiResult(Kind failure)
        : ApiResult(ApiFailure(std::move(failure)))
    {
    }

    template <class OnSuccess, class OnFailure>
    auto fold(OnSuccess onSuccess, OnFailure onFailure) const
    {
        if (!this->has_value())
            return std::invoke(onFailure, this->error());
        if constexpr (std::is_void_v<T>)
            return std::invoke(onSuccess);
        else
            return std::invoke(onSuccess, **this);
    }

    template <class Convert>
    auto mapValue(Convert convert) const
    {
        using Converted = decltype([&] {
            if constexpr (std::is_void_v<T>)
                return std::invoke(convert);
            else
                return std::invoke(convert, **this);
        }());
        return fold(
            [&](const auto&... value) -> ApiResult<Converted> {
                if constexpr (std::is_void_v<Converted>) {
                    std::invoke(convert, value...);
                    return {};
                } else {
                    return std::invoke(convert, value...);
                }
            },
            [](const ApiFailure& failure) -> ApiResult<Converted> { return failure; });
    }

    ApiResult<void> withoutValue() const
    {
        return mapValue([](const auto&...) { });
    }

    // Replaces the failure by the result of `convert`. Keeps `reason` and `mayHaveHappened`.
    template <std::invocable<const ApiFailure&> Convert>
    ApiResult mapFailure(Convert convert) const
    {
        if (this->has_value())
            return *this;
        ApiFailure next = convert(this->error());
        next.reason = this->error().reason;
        next.mayHaveHappened = this->error().mayHaveHappened;
        return next;
    }
};
