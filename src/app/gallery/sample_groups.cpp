/*
 * Fills the selection tree with fixed groups, nested up to four levels deep, two of which start
 * ticked.
 */
#include "app/gallery/sample_groups.h"

using namespace Qt::StringLiterals;

SampleGroups::SampleGroups(QObject* parent)
    : SelectionTreeModel(parent)
{
    // Numbers the nodes in the order of the calls. Children are built before their parent, so they
    // have lower ids: "QA-Katowice" gets 1, "iOS-Development" 6 and "iOS" 7.
    auto named
        = [id = qint64(0)](const QString& label, std::vector<SelectionNode> children = {}) mutable {
              return SelectionNode{.id = ++id, .label = label, .children = std::move(children)};
          };
    auto katowice = named(u"QA-Katowice"_s);
    auto warsaw = named(u"QA-Warszawa"_s);
    katowice.isTicked = warsaw.isTicked = true;
    setProperty("title", u"Grupy do kontaktu"_s);
    setNodes({
        named(u"Zarzad"_s),
        named(u"Mobile"_s,
            {named(u"iOS"_s,
                 {named(u"iOS-Development"_s, {named(u"Katowice"_s), named(u"Warszawa"_s)})}),
                named(u"Android"_s)}),
        named(u"Web"_s),
        named(u"HR"_s, {named(u"HR-Katowice"_s), named(u"HR-Warszawa"_s)}),
        named(u"QA"_s, {katowice, warsaw}),
    });
}
