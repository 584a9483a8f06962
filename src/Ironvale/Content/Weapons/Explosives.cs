/*
 * Makes the templates of two drums that differ in mesh, kind and extras. Make adds the common
 * components, and its optional last step lets the fire drum hang flames on the result. OpenDrum
 * and Drum draw the meshes and are passed on as functions, not as finished meshes.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;

namespace Ironvale.Content.Weapons;

/// <summary>Things on maps that explode when they are hit.</summary>
public static class Explosives
{
    /// <summary>
    /// A barrel that explodes when it is hit or when another explosion reaches it. Vehicles can touch it safely.
    /// </summary>
    public static readonly Template Barrel = Make("Barrel", Weapon.Barrel, Drum);

    /// <summary>A drum with burning rubbish, which explodes like a barrel.</summary>
    public static readonly Template FireDrum = Make("FireDrum", Weapon.Fire, OpenDrum, static drum =>
    {
        // The flames begin at 1.05, just below the drum's top at 1.12, and face upwards.
        var flames = new SceneObject("Flames", drum)
        {
            LocalPosition = new(0, 1.05f, 0),
            LocalRotation = Rotations.Look(Vector3.UnitY),
        };
        flames.Add(new ParticleSystem
        {
            Settings = ParticleKinds.Fire with { PerSecond = 14, Size = new(0.35f, 0.6f), Radius = 0.2f },
        });
        // Require finds the explosion because Make adds it before it calls this function.
        drum.Require<Explosion>().m_RendererGameObjec = flames;
    });

    private static Template Make(string name, Weapon kind, Func<Mesh> look, Action<SceneObject>? more = null) => new(name, drum =>
    {
        drum.Layer = GameLayers.Destructible;
        drum.Add(new MeshRenderer { Mesh = Template.Share(look) });
        // The box fits the barrel: it reaches from the ground to 1.2, and 0.8 is twice the radius
        // of 0.4. The obstacle has the same numbers, so change both together.
        drum.Add(new BoxCollider { Centre = new(0, 0.6f, 0), Size = new(0.8f, 1.2f, 0.8f) });
        drum.Add(new NavigationObstacle { Centre = new(0, 0.6f, 0), Size = new(0.8f, 1.2f, 0.8f) });
        drum.Add(new AudioSource { Group = GameMixer.Field });
        drum.Add<NetObject>();
        drum.Add(new RegMaterialEfect { material = MaterialEfect.Metal });
        drum.Add(new Explosion { weaponType = kind, canHit = true, IgnoreTrigger = true });
        more?.Invoke(drum);
    });

    /// <summary>Builds a rusty drum with holes through which the fire is visible.</summary>
    private static Mesh OpenDrum()
    {
        var b = new MeshBuilder().Plain(0x6E4A38).Cylinder(new(0, 0, 0), new(0, 1.12f, 0), 0.4f, sides: 12, bevel: 0.03f);
        b.Plain(0x573A2D);
        foreach (var height in (float[])[0.36f, 0.76f])
            b.Cylinder(new(0, height - 0.03f, 0), new(0, height + 0.03f, 0), 0.43f, sides: 12);
        // The glowing disc ends at 1.125, which is 0.005 above the drum, so the drum's top doesn't
        // hide it.
        b.Plain(0xF29B38).Cylinder(new(0, 1.11f, 0), new(0, 1.125f, 0), 0.33f, sides: 10);
        for (var i = 0; i < 6; i++)
        {
            // The balls stand 60 degrees apart. They reach out to 0.39 + 0.06 = 0.45 and so show
            // through the wall at 0.4. They keep the disc's colour, since no other is set.
            var (sine, cosine) = MathF.SinCos(i * MathF.Tau / 6 + 0.2f);
            b.Ball(new(sine * 0.39f, 0.2f, cosine * 0.39f), 0.06f);
        }
        return b.Build("fire drum");
    }

    private static Mesh Drum()
    {
        var b = new MeshBuilder().Plain(0xC8452E).Cylinder(new(0, 0, 0), new(0, 1.2f, 0), 0.4f, sides: 12, bevel: 0.04f);
        b.Plain(0x8E2F20);
        foreach (var height in (float[])[0.38f, 0.8f])
            b.Cylinder(new(0, height - 0.03f, 0), new(0, height + 0.03f, 0), 0.43f, sides: 12);
        // The yellow band is 0.005 wider than the drum's radius, which keeps the two surfaces
        // apart. It lies between the ribs, which end at 0.41 and begin again at 0.77.
        return b.Plain(0xF2D24A).Cylinder(new(0, 0.5f, 0), new(0, 0.68f, 0), 0.405f, sides: 12)
            .Plain(0x3A3B3D).Cylinder(new(0.18f, 1.18f, 0), new(0.18f, 1.24f, 0), 0.07f, sides: 6)
            .Build("barrel");
    }
}
