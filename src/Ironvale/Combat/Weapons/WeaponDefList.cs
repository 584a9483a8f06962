namespace Ironvale.Combat.Weapons;

/// <summary>The definitions of all kinds of weapon.</summary>
public sealed class WeaponDefList(List<WeaponDefItem> items)
{
    public List<WeaponDefItem> itemList { get; } = items;
}
