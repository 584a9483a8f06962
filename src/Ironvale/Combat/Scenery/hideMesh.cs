using Ironvale.Engine.Graphics;

namespace Ironvale.Combat.Scenery;

/// <summary>For meshes that only authors need to see.</summary>
public sealed class hideMesh : Component
{
    protected override void OnCreated() => Object.Get<MeshRenderer>()?.Enabled = false;
}
