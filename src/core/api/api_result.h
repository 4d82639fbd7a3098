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

// A failure that the program expects, told apart by its type. Each feature derives its own.
class AppFailure : public std::exception {
public:
    // For the log, which also names the type.
    const char* what() const noexcept override { return ""; }

    // What the user is told, in the language of the interface. Empty when nothing is shown, for the
    // view reacts in another way. A failure without words of its own is an unknown error.
    virtual std::optional<QString> message() const { return {}; }

    // Whether what was asked for may have happened all the same.
    virtual bool mayHaveHappened() const { return true; }
};

// A service answered, but not with success.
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

// What a service's readable error reply says. The meaning of the numbers differs by service.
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

// No reply came: no network, no such host, a refused certificate or a time-out.
class NoReplyFailure : public AppFailure { };

// A reply, or a part of it, doesn't hold what it should.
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

// Nothing more is known.
class UnknownFailure : public AppFailure { };

// The request never went out: there is no connection, and it doesn't wait for one.
class NotSentFailure : public AppFailure {
public:
    bool mayHaveHappened() const override { return false; }
};

// The request needs a signed-in user and there is none.
class ApiUnauthorizedException : public NotSentFailure { };

// One failure of any kind; copies share it.
class ApiFailure {
public:
    template <std::derived_from<AppFailure> Kind>
    ApiFailure(Kind failure)
        : error(std::make_shared<const Kind>(std::move(failure)))
        , reason(error)
        , mayHaveHappened(error->mayHaveHappened())
    {
    }

    // The failure as one of this kind, or null.
    template <std::derived_from<AppFailure> Kind>
    const Kind* as() const
    {
        return dynamic_cast<const Kind*>(error.get());
    }

    // Whether it is one of these, of this kind.
    template <std::derived_from<AppFailure> Failure>
    bool is(typename Failure::Kind kind) const
    {
        const auto* failure = as<Failure>();
        return failure && failure->kind == kind;
    }

    // Whether both are copies of one.
    bool operator==(const ApiFailure&) const = default;

    std::shared_ptr<const AppFailure> error;

    // For the log: the first failure, where another has taken its place.
    std::shared_ptr<const AppFailure> reason;

    // Whether the change that has failed may have happened all the same. Only when its request
    // never went out, or was refused, nothing has changed for sure.
    bool mayHaveHappened;
};

// The outcome of a call: its value, or why there is none.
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

    // The converter gets the failure and gives the one that takes its place. The reason and what
    // may have happened stay the same.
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
