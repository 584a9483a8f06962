namespace Ironvale.Content.Effects;

/// <summary>Lets its object look straight up whenever it is taken into use.</summary>
public sealed class Upright : Component
{
    protected override void OnEnabled() => Rotation = Rotations.Look(Vector3.UnitY);
}
