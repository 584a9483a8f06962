using Ironvale.Combat.Items;

namespace Ironvale.Content.Items;

/// <summary>
/// Equipment that mends its owner's shield, as <see cref="OwnerShieldAutoRegeneration"/> does it. Nothing of it is seen, and
/// only the owner's device has it.
/// </summary>
public static class ShieldRegenerator
{
    public static readonly Template Template = new("ShieldAutoRegeneration", static artefact =>
        artefact.Add<OwnerShieldAutoRegeneration>());
}
