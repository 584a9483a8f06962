using Ironvale.Combat.Damage;
using Ironvale.Combat.Vehicles;

namespace Ironvale.Combat.Shields;

/// <summary>The bubble around something with a shield: shines as brightly as the shield is strong, and catches what hits it.</summary>
public sealed partial class shield : Component, IOwner
{
    [NotAuthored] public SceneObject? owner { get; private set; }

    /// <summary>The level at which the bubble shines fully.</summary>
    [NotAuthored] public float maxValue { get; set; }

    [NotAuthored] public float value { get; set; }

    public void SetLeader(SceneObject? leader) => owner = leader;

    /// <summary>Puts the bubble around its owner and passes what hits it on to that health.</summary>
    /// <param name="pSize">The longest side of the owner, in metres.</param>
    /// <param name="pMaxShieldLevel">The level at which it shines fully.</param>
    /// <param name="pShieldLevel">The level now.</param>
    public void ShowShield(SceneObject pOwner, HealthCustom pHealth, float pSize, float pMaxShieldLevel, float pShieldLevel) =>
        throw new NotImplementedException();

    /// <summary>Lets shots through and goes dark, until the pool has it back.</summary>
    public void Hide() => throw new NotImplementedException();
}
