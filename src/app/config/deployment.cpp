/*
 * Reads the build's JSON settings into a Deployment. Only a file without any readable content is
 * rejected here. Single missing entries become empty texts, and registerNamedConstants throws
 * later if it needs a host that is absent or empty.
 */
#include "app/config/deployment.h"

#include <QJsonDocument>
#include <QJsonObject>

#include <stdexcept>

using namespace Qt::StringLiterals;

Deployment parseDeployment(const QByteArray& settings)
{
    QJsonParseError error;
    const QJsonObject root = QJsonDocument::fromJson(settings, &error).object();
    // Broken JSON, a top level that isn't an object and an object without entries all end up as an
    // empty object, so one check covers them.
    if (root.isEmpty())
        throw std::invalid_argument(
            "the settings file can't be read: " + error.errorString().toStdString());

    Deployment deployment;
    const QJsonObject hosts = root[u"hosts"_s].toObject();
    for (auto host = hosts.begin(); host != hosts.end(); ++host)
        deployment.hosts.insert(host.key(), host.value().toString());

    const QJsonObject push = root[u"push"_s].toObject();
    deployment.push = {
        .apiKey = push[u"apiKey"_s].toString(),
        .appId = push[u"appId"_s].toString(),
        .messagingSenderId = push[u"messagingSenderId"_s].toString(),
        .projectId = push[u"projectId"_s].toString(),
        .authDomain = push[u"authDomain"_s].toString(),
        .storageBucket = push[u"storageBucket"_s].toString(),
        .measurementId = push[u"measurementId"_s].toString(),
    };
    return deployment;
}
