#pragma once

#include <QObject>
#include <QtQml/qqmlregistration.h>

// Opens the terms and the privacy policy in the browser.
class ConsentPages : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    using QObject::QObject;

    Q_INVOKABLE static void openTermsPage();
    Q_INVOKABLE static void openPrivacyPolicyPage();
};
