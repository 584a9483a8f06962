using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Infantry.Ai;

/// <summary>A tree's variable that holds what soldiers may carry.</summary>
public sealed class SharedWeaponMask : Shared<WeaponMask>;

/// <param name="maskValue">Each soldier gets one of these by chance.</param>
public readonly record struct WeaponMask(EnumWeaponSoldier maskValue);
