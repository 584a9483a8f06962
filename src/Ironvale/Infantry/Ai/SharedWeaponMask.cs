using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Infantry.Ai;

/// <summary>A behaviour tree's variable that holds a set of weapons for soldiers.</summary>
public sealed class SharedWeaponMask : Shared<WeaponMask>;

/// <param name="maskValue">Each soldier gets one of these at random.</param>
public readonly record struct WeaponMask(EnumWeaponSoldier maskValue);
