/*
 * Assembles the parachute object and the clip that folds it up. The template puts a canopy mesh
 * and a rope mesh in two child objects, and the clip moves, turns and scales those children by
 * their names. OnRim supplies points on a circle to both mesh builders, so the ropes end exactly
 * on the canopy's edge. The network, collision, sound and landing components sit on the parent
 * object, and the shadow's size follows the canopy's radius.
 */
using Ironvale.Combat.Items;
using Ironvale.Content.Effects;
using Ironvale.Content.Models;
using Ironvale.Content.Sounds;
using Ironvale.Engine.Animation;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;

namespace Ironvale.Content.Items;

/// <summary>
/// The parachute that brings a crate, or a rocket launcher in a level. After the landing it collapses beside its load.
/// </summary>
public static class CrateCarrier
{
    /// <summary>
    /// The clip finds the child objects by this name and the next, so the template and the
    /// animation must share them.
    /// </summary>
    private const string Canopy = "Canopy";
    private const string Ropes = "Ropes";
    /// <summary>
    /// Must stay even: the two colours then alternate across the seam between the last gore and the
    /// first, and every second gore can carry a rope.
    /// </summary>
    private const int Gores = 12;
    private const float Radius = 2.35f;

    // Heights above the bottom of the load, in metres.
    private const float RimHeight = 4.4f;
    /// <summary>
    /// The rope object has its origin here, so shrinking the ropes pulls them down onto the load
    /// and not to the ground.
    /// </summary>
    private const float CrateTop = 1.68f;

    /// <summary>
    /// The first key repeats the canopy's position in the template, which avoids a jump at the
    /// start. At the end the canopy, 1.6 high, is scaled by 0.08 to about 0.13 m and lies beside
    /// the load.
    /// </summary>
    private static readonly AnimationGraph Falling = new AnimationGraph("parachute")
        .State("Parachute", new Clip("parachute sinks", 2.4f)
            .Move(
                Canopy, (0, new(0, RimHeight, 0)), (0.5f, new(0.3f, 3.3f, 0.2f)), (1.5f, new(1.2f, 1, 0.7f)),
                (2.4f, new(1.9f, 0.05f, 1.1f)))
            .Turn(Canopy, (0, Vector3.Zero), (0.8f, new(12, 0, -20)), (1.6f, new(6, 8, -10)), (2.4f, new(0, 14, 0)))
            .Scale(
                Canopy, (0, Vector3.One), (0.6f, new(1.08f, 0.8f, 1.08f)), (1.6f, new(1.2f, 0.4f, 1.15f)),
                (2.4f, new(1.3f, 0.08f, 1.2f)))
            // The ropes collapse on top of the load.
            .Scale(Ropes, (0, Vector3.One), (0.5f, new(0.8f, 0.5f, 0.8f)), (1, new(0.3f, 0.05f, 0.3f)), (1.3f, new(0.01f)))
            .Call(0, nameof(parachute.CreateDecal)));

    public static readonly Template Template = new("CrateCarrier", static carrier =>
    {
        carrier.Layer = Layers.Number("Powerups");
        carrier.Add<NetObject>();
        carrier.Add(new Body { IsKinematic = true });
        carrier.Add(new BoxCollider { IsTrigger = true });
        carrier.Add<glue>();
        new SceneObject(Canopy, carrier) { LocalPosition = new Vector3(0, RimHeight, 0) }
            .Add(new MeshRenderer { Mesh = Template.Share(BuildCanopy) });
        new SceneObject(Ropes, carrier) { LocalPosition = new Vector3(0, CrateTop, 0) }
            .Add(new MeshRenderer { Mesh = Template.Share(BuildRopes), CastsShadow = false });
        carrier.Add(new Animator { Graph = Falling });
        carrier.Add(new AudioSource { Clip = ItemSounds.Canopy, Group = GameMixer.InGameSounds });
        carrier.Add(new parachute
        {
            m_groundLayer = GameLayers.Scenery,
            DecalPrefab_A = Craters.Landing,
            m_Shadow = ShadowBelow.Add(carrier, Radius * 2, Radius * 2),
        });
        carrier.Add(new Hotdrop { m_groundLayer = GameLayers.Scenery });
    }) { LivesOnce = true };

    /// <summary>
    /// Gore 0 points to positive z and gore 3, a quarter turn, to positive x. Gore 12 comes back to
    /// gore 0, which closes the ring without a special case.
    /// </summary>
    private static Vector3 OnRim(int gore, float radius, float height)
    {
        var (sine, cosine) = MathF.SinCos(gore * MathF.Tau / Gores);
        return new Vector3(sine * radius, height, cosine * radius);
    }

    /// <summary>
    /// Joins five rings by four bands. Heights count from the rim, because the child object already
    /// sits at RimHeight.
    /// </summary>
    private static Mesh BuildCanopy()
    {
        ReadOnlySpan<(float Radius, float Height)> rings =
        [
            (Radius, 0), (Radius * 0.93f, 0.55f), (Radius * 0.66f, 1.15f), (Radius * 0.3f, 1.5f), (0, 1.6f),
        ];
        var b = new MeshBuilder().Vary(0.03f);
        for (var gore = 0; gore < Gores; gore++)
        {
            b.Plain(gore % 2 == 0 ? 0xF0743A : 0xFBF0DC);
            for (var i = 0; i + 1 < rings.Length; i++)
            {
                var low = rings[i];
                var high = rings[i + 1];
                Vector3 a = OnRim(gore, low.Radius, low.Height), c = OnRim(gore + 1, low.Radius, low.Height);
                Vector3 d = OnRim(gore + 1, high.Radius, high.Height), e = OnRim(gore, high.Radius, high.Height);
                // At the top ring the radius is 0, so d and e coincide and a triangle replaces the
                // quad. Both branches add the same face in both winding orders, which makes the
                // cloth visible from below as well.
                if (high.Radius == 0)
                    b.Facet(a, d, c)
                        .Facet(a, c, d);
                else
                    b.Facet(a, e, d, c)
                        .Facet(a, c, d, e);
            }
        }
        return b.Build("canopy");
    }

    private static Mesh BuildRopes()
    {
        var b = new MeshBuilder().Plain(0xE9E2D0);
        // Six ropes start 0.5 from the axis. They end at 4.4 - 1.68 = 2.72 above the rope object,
        // which is the height of the rim.
        for (var gore = 0; gore < Gores; gore += 2)
            b.Cylinder(OnRim(gore, 0.5f, 0), OnRim(gore, Radius, RimHeight - CrateTop), 0.025f, sides: 3);
        return b.Build("ropes");
    }
}
