namespace Ironvale.Content.Effects;

/// <summary>Points its object's forward direction straight up whenever the object is enabled.</summary>
public sealed class Upright : Component
{
    protected override void OnEnabled() => Rotation = Rotations.Look(Vector3.UnitY);
}
