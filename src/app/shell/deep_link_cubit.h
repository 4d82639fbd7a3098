#pragma once

#include "core/messaging/qv_client.h"
#include "core/platform/desktop/deep_link_holder.h"
#include "core/state/state_holder.h"

#include <QtQml/qqmlregistration.h>

// What a link asks of the window.
struct DeepLinksWrapperAction {
    Q_GADGET
    QML_VALUE_TYPE(deepLinksWrapperAction)
    Q_PROPERTY(QString path MEMBER path)

public:
    QString path; // of the page to show

    bool operator==(const DeepLinksWrapperAction&) const = default;
};

// Links that name a page. They wait until it is known who is signed in.
class DeepLinkCubit : public StateHolderBase {
    Q_OBJECT
    QML_ELEMENT

public:
    explicit DeepLinkCubit(QObject* parent = nullptr);

    Q_INVOKABLE void start();

private:
    void redirectWhenReady();

    std::shared_ptr<QVClient> m_client;
    std::optional<DeepLinksWrapperAction> m_waiting;
    Subscription m_links;
    Subscription m_authentication;
};
