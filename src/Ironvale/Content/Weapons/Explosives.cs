using Ironvale.Combat.Damage;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;

namespace Ironvale.Content.Weapons;

/// <summary>Things that stand about on maps and had better not be hit.</summary>
public static class Explosives
{
    /// <summary>
    /// Goes off with any explosion that reaches it, and takes its neighbours along. Nothing happens to who bumps into it.
    /// </summary>
    public static readonly Template Barrel = new("Barrel", static barrel =>
    {
        barrel.Layer = Layers.Number("Destructible");
        barrel.Add(new MeshRenderer { Mesh = Drum() });
        barrel.Add(new BoxCollider { Centre = new(0, 0.6f, 0), Size = new(0.8f, 1.2f, 0.8f) });
        barrel.Add(new NavigationObstacle { Centre = new(0, 0.6f, 0), Size = new(0.8f, 1.2f, 0.8f) });
        barrel.Add(new AudioSource { Group = GameMixer.Field });
        barrel.Add<NetObject>();
        barrel.Add(new RegMaterialEfect { material = MaterialEfect.Metal });
        barrel.Add(new Explosion { weaponType = Weapon.Barrel, canHit = true, IgnoreTrigger = true });
    });

    private static Mesh Drum()
    {
        var b = new MeshBuilder().Plain(0xC8452E).Cylinder(new(0, 0, 0), new(0, 1.2f, 0), 0.4f, sides: 12, bevel: 0.04f);
        b.Plain(0x8E2F20);
        foreach (var height in (float[])[0.38f, 0.8f])
            b.Cylinder(new(0, height - 0.03f, 0), new(0, height + 0.03f, 0), 0.43f, sides: 12);
        return b.Plain(0xF2D24A).Cylinder(new(0, 0.5f, 0), new(0, 0.68f, 0), 0.405f, sides: 12)
            .Plain(0x3A3B3D).Cylinder(new(0.18f, 1.18f, 0), new(0.18f, 1.24f, 0), 0.07f, sides: 6)
            .Build("barrel");
    }
}
