#pragma once

#include "core/async/clock.h"
#include "core/state/state_holder.h"
#include "core/ui/notices/snackbar_message.h"

#include <optional>

struct InlineSnackbarState {
    Q_GADGET
    QML_VALUE_TYPE(inlineSnackbarState)
    Q_PROPERTY(QVariant current READ currentValue)
    Q_PROPERTY(QVariant second READ secondValue)

public:
    std::optional<SnackbarMessage> current;
    std::optional<SnackbarMessage> second; // temporary, shown above the current one

    bool operator==(const InlineSnackbarState&) const = default;

private:
    // For QML, where a missing notice is `undefined`.
    static QVariant value(const std::optional<SnackbarMessage>& message)
    {
        return message ? QVariant::fromValue(*message) : QVariant();
    }
    QVariant currentValue() const { return value(current); }
    QVariant secondValue() const { return value(second); }
};

// The notices of an InlineSnackbarArea.
class InlineSnackbarCubit : public StateHolder<InlineSnackbarState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(InlineSnackbarState state READ state NOTIFY stateChanged)

public:
    explicit InlineSnackbarCubit(QObject* parent = nullptr);

    // Shows a notice until it is hidden.
    Q_INVOKABLE void showInlineSnackbar(const SnackbarMessage& message);

    // Shows a notice for three seconds or until the next call.
    Q_INVOKABLE void showSecondInlineSnackbar(const SnackbarMessage& message);

    // Hides the current notice, but not the second one.
    Q_INVOKABLE void hideInlineSnackbar();

private:
    std::shared_ptr<Clock> m_clock;
    Subscription m_clearing;
};
