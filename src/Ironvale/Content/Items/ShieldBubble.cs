using Ironvale.Combat.Damage;
using Ironvale.Combat.Shields;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;

namespace Ironvale.Content.Items;

/// <summary>The force field around a unit that has a shield. The behaviour is in <see cref="shield"/>.</summary>
public static class ShieldBubble
{
    private static readonly Material Field = new("force field", Surface.Glow) { Colour = Color.FromRgb(0x1B4A86) };

    public static readonly Template Template = new("ShieldBubble", static bubble =>
    {
        // On this layer, explosions and shells reach the bubble, but computer-controlled units don't aim at it.
        bubble.Layer = GameLayers.Destructible;
        bubble.Add(new SphereCollider { Radius = 0.5f, IsTrigger = true });
        bubble.Add<HealthProxy>();
        bubble.Add(new RegMaterialEfect { material = MaterialEfect.shield });
        bubble.Add(new MeshRenderer
        {
            Mesh = Template.Share(static () => new MeshBuilder().Painted().Vary(0.1f).Ball(default, 0.5f).Build("bubble")),
            Material = Field,
            CastsShadow = false,
        });
        bubble.Add(new shield { healthProxy = bubble.Require<HealthProxy>() });
    });
}
