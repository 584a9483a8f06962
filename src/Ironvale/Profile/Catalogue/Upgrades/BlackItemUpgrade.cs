namespace Ironvale.Profile.Catalogue;

/// <summary>Keeps a cell of the garage's grid empty. There is only one; compare with it, not with its name.</summary>
public sealed class BlackItemUpgrade : ItemUpgradeBase
{
    public static readonly BlackItemUpgrade BlackItem = new();

    private BlackItemUpgrade() { }

    public override IItemUpgrade? Clone() => null;
}
