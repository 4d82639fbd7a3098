#pragma once

#include <QStringList>

// A scheme that a new organization can start with.
struct SchemeTemplate {
    QString name;
    QStringList groups; // paths such as "Biuro/Kadry"
};

// The texts are in English or Polish.
const QList<SchemeTemplate>& schemeTemplates(bool inEnglish);

// The scheme for organizations that choose no template.
SchemeTemplate plainScheme(bool inEnglish);
