#pragma once

#include "core/messaging/qv_client.h"
#include "core/platform/desktop/deep_link_holder.h"
#include "core/state/state_holder.h"

#include <QtQml/qqmlregistration.h>

// The page that a link opens.
struct DeepLinksWrapperAction {
    Q_GADGET
    QML_VALUE_TYPE(deepLinksWrapperAction)
    Q_PROPERTY(QString path MEMBER path)

public:
    QString path; // of the page

    bool operator==(const DeepLinksWrapperAction&) const = default;
};

// Receives links to pages. Emits them when it is known whether a user is signed in.
class DeepLinkCubit : public StateHolderBase {
    Q_OBJECT
    QML_ELEMENT

public:
    explicit DeepLinkCubit(QObject* parent = nullptr);

    Q_INVOKABLE void start();

private:
    void redirectWhenReady();

    std::shared_ptr<QVClient> m_client;
    std::optional<DeepLinksWrapperAction> m_pending;
    Subscription m_links;
    Subscription m_authentication;
};
