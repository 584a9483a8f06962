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

    /// <summary>Lets shots through and goes dark, until the pool has it back.</summary>
    public void Hide() => throw new NotImplementedException();
}
