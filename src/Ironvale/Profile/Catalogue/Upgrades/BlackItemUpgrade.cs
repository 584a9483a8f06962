namespace Ironvale.Profile.Catalogue;

/// <summary>
/// Marks a cell that must stay empty in the garage's grid of upgrades. There is only one instance; compare with it, not with its
/// name.
/// </summary>
public sealed class BlackItemUpgrade : ItemUpgradeBase
{
    public static readonly BlackItemUpgrade BlackItem = new();

    private BlackItemUpgrade() { }

    public override IItemUpgrade? Clone() => null;
}
