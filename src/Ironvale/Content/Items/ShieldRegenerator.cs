using Ironvale.Combat.Items;
using Ironvale.Combat.Shields;

namespace Ironvale.Content.Items;

/// <summary>
/// Equipment that restores its owner's shield, through <see cref="OwnerShieldAutoRegeneration"/>. It is invisible, and exists
/// only on the owner's device.
/// </summary>
public static class ShieldRegenerator
{
    public static readonly Template Template = new("ShieldAutoRegeneration", static artefact =>
        artefact.Add<OwnerShieldAutoRegeneration>());
}
