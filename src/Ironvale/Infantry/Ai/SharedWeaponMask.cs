using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Infantry.Ai;

/// <summary>A behaviour tree's variable that holds a set of weapons for soldiers.</summary>
public sealed class SharedWeaponMask : Shared<WeaponMask>;

/// <param name="maskValue">The weapons from which each soldier gets one at random.</param>
public readonly record struct WeaponMask(EnumWeaponSoldier maskValue);
