/*
 * Fills the replace dialog with artifacts: setReplaceArtifact opens the window that suits the
 * slot, writes its texts and adds a panel for each artifact. The window has to be open first, and
 * the present artifact has to come before the new one, because the base class places panels by the
 * order of the calls.
 */
#include "game/screens/decks/editor/ArtifactReplaceConfirmDialog.h"

#include "game/base/StringResource.h"
#include "game/master/skills/SkillMaster.h"
#include "game/ui/thumbnails/ArtifactNode.h"
#include "game/userdata/units/Artifact.h"

namespace korvan {

namespace {
enum WindowTag { TITLE = 1, BODY = 3, REPLACE_BODY = 6 };
// Tags in the panel's layout that are hidden for artifacts.
constexpr std::initializer_list<int> ROWS_OF_UNITS = { 22, 28, 30, 32, 33, 35, 37, 39, 40 };
}

void ArtifactReplaceConfirmDialog::setReplaceArtifact(
    const std::shared_ptr<Artifact>& current, const std::shared_ptr<Artifact>& next)
{
    LayoutLoaderNode& window = openWindow(current != nullptr);
    if (current) {
        window.write(REPLACE_BODY, tableText("unit_artifact_replace_body"));
        setReplaceNode(current);
    } else {
        window.write(TITLE, tableText("unit_artifact_set_confirm_title"));
        window.write(BODY, tableText("unit_artifact_set_confirm_body"));
    }
    // With an empty slot this is the only panel, and the base puts it in the place for the new
    // one.
    setReplaceNode(next);
}

// The artifact must not be null, so the caller checks the present one first. An artifact without a
// skill passes an empty name, which addPanel turns into the text for none.
void ArtifactReplaceConfirmDialog::setReplaceNode(const std::shared_ptr<Artifact>& artifact)
{
    const auto thumbnail = ArtifactNode::create(token);
    thumbnail->setFavoriteSpriteEnabled(false);
    thumbnail->setArtifact(artifact);
    const auto skill = artifact->getArtifactMaster()->getSkillMaster();
    addPanel(
        thumbnail, { artifact->getMaxHp(), artifact->getAttack(), artifact->getHeal(), skill ? skill->getName() : "" })
        .hideChildren(ROWS_OF_UNITS);
}

}
