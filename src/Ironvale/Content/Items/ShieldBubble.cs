using Ironvale.Combat.Damage;
using Ironvale.Combat.Shields;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;

namespace Ironvale.Content.Items;

/// <summary>The force field around whatever has a shield.</summary>
public static class ShieldBubble
{
    private static readonly Material Field = new("force field", Surface.Glow) { Colour = Color.FromRgb(0x0B2148) };

    public static readonly Template Template = new("ShieldBubble", static bubble =>
    {
        // Blasts reach it and shells burst on it, but nobody takes it for an enemy.
        bubble.Layer = Layers.Number("Destructible");
        bubble.Add<SphereCollider>(ball =>
        {
            ball.Radius = 0.5f;
            ball.IsTrigger = true;
        });
        bubble.Add<HealthProxy>();
        bubble.Add<RegMaterialEfect>(material => material.material = MaterialEfect.shield);
        bubble.Add<MeshRenderer>(renderer =>
        {
            renderer.Mesh = new MeshBuilder().Painted().Vary(0.1f).Ball(default, 0.5f).Build("bubble");
            renderer.Material = Field;
            renderer.CastsShadow = false;
        });
        bubble.Add<shield>(shield => shield.healthProxy = bubble.Require<HealthProxy>());
    });
}
