#include "core/text/web_addresses.h"

#include <QRegularExpression>

#include <algorithm>

using namespace Qt::StringLiterals;

// Matches addresses without their paths. The lengths are limited, so that hostile texts don't take
// long.
static const QRegularExpression& hostPattern()
{
    static const QString scheme = uR"((?:https?|ftps?|sftp)://(?:[-\w.~%+=:]{1,100}@)?)"_s;
    static const QString name = uR"((?:[-\w]{1,63}\.){1,10}(?:xn--[-\w]{1,59}|[a-z]{2,63})\b)"_s;
    static const QString number = uR"((?:\d{1,3}\.){3}\d{1,3}\b)"_s;
    static const QString port = uR"((?::\d{1,5}\b)?)"_s;
    static const QRegularExpression pattern(
        uR"((?:%1(?:%2|%3)|www\.%2)%4)"_s.arg(scheme, name, number, port),
        QRegularExpression::CaseInsensitiveOption);
    return pattern;
}

static bool isInPath(QChar letter)
{
    return letter.isLetter() || letter.isMark() || letter.isDigit()
        || u"-@:%_+.,!()[]~#?&/="_s.contains(letter);
}

// Returns the length of the path at the beginning of `text`. It ends before a closing bracket that
// was opened before the address, and before a comma that separates it from the next address.
static qsizetype pathLength(QStringView text, const std::vector<QStringView>& hosts)
{
    if (text.isEmpty() || !u"/?#"_s.contains(text.front()))
        return 0;
    qsizetype length = 0;
    int openRound = 0;
    int openSquare = 0;
    for (qsizetype i = 0; i < text.size() && isInPath(text[i]); ++i) {
        const QChar letter = text[i];
        const bool isSmile = letter == u')' && text[i - 1] == u':'; // doesn't close a bracket
        openRound += int(letter == u'(') - int(letter == u')' && !isSmile);
        openSquare += int(letter == u'[') - int(letter == u']');
        const bool isSeparator = letter == u','
            && std::ranges::binary_search(hosts, text.begin() + i + 1, {}, &QStringView::begin);
        if (openRound < 0 || openSquare < 0 || isSeparator)
            break;
        if (!isSmile && !u".,:!?(["_s.contains(letter))
            length = i + 1;
    }
    return length;
}

std::vector<QStringView> webAddressesIn(QStringView text)
{
    std::vector<QStringView> hosts;
    for (auto matches = hostPattern().globalMatch(text); matches.hasNext();)
        hosts.push_back(matches.next().capturedView());

    std::vector<QStringView> addresses;
    for (const QStringView host : hosts) {
        const bool isInPathBefore = !addresses.empty() && host.begin() < addresses.back().end();
        if (isInPathBefore)
            continue;
        const QStringView rest(host.end(), text.end());
        addresses.emplace_back(host.begin(), host.size() + pathLength(rest, hosts));
    }
    return addresses;
}
