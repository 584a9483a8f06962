using Ironvale.Engine.Graphics;

namespace Ironvale.Combat.Scenery;

/// <summary>Hides a mesh that only designers need to see. A fixed name that nothing uses.</summary>
public sealed class hideMesh : Component
{
    protected override void OnCreated() => Object.Get<MeshRenderer>()?.Enabled = false;
}
