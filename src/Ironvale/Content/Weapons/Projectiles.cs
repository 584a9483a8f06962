using Ironvale.Combat.Damage;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Aircraft;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Net;

namespace Ironvale.Content.Weapons;

/// <summary>
/// Everything that guns shoot and soldiers throw. "weapons.json" says what each projectile does when it hits,
/// <see cref="Trajectory"/> moves it, and <see cref="Explosion"/> makes it explode.
/// </summary>
public static class Projectiles
{
    private static readonly Color Tracer = Color.FromRgb(0xFFD27A);

    /// <summary>The colour of bullets. It is darker than that of shells, so that it is visible against snow.</summary>
    private static readonly Color Burning = Color.FromRgb(0xFF8A1E);

    /// <summary>The white trail of a tank's shell whose shot was charged to more than three quarters.</summary>
    public static readonly Template ShellTrail = MakeTrail("ShellTrail", 0.16f, 0.5f, new Color(1, 1, 1, 0.5f));

    public static readonly Template MissileTrail = MakeTrail("MissileTrail", 0.3f, 0.9f, new Color(0.93f, 0.91f, 0.88f, 0.6f));

    public static readonly Template TankShell = Make("TankShell", Shell(), 0.14f, static shell =>
    {
        shell.Require<Trajectory>().m_TrailRendererPrefab = ShellTrail;
        AddTracer(shell, 0.14f, 0.12f, Tracer, 0.9f);
    });

    /// <summary>The bullet of machine guns, rifles and pistols. Little more than its light is visible.</summary>
    public static readonly Template Bullet = Make("Bullet", Round(), 0.05f, static bullet =>
        AddTracer(bullet, 0.24f, 0.09f, Burning, 0.4f));

    public static readonly Template SmallMissile = MakeMissile("SmallMissile", 0.65f, trajectoryType.Oblique);

    public static readonly Template MidleMissile = MakeMissile("MidleMissile", 1, trajectoryType.Oblique);

    public static readonly Template SmallTrackMissile = MakeMissile("SmallTrackMissile", 0.65f, trajectoryType.TreekTarget, 90);

    public static readonly Template MidleTrackMissile = MakeMissile("MidleTrackMissile", 1, trajectoryType.TreekTarget, 70);

    /// <summary>A bomb, which hangs below a jet until it is dropped.</summary>
    public static readonly Template BigTrackMissile = Make("BigTrackMissile", Bomb(), 0.3f, static _ => { });

    public static readonly Template Grenade = Make("Grenade", Egg(), 0.12f, static _ => { });

    /// <summary>
    /// A smoke grenade, which soldiers throw and some crates contain. It does no damage, but calls a jet that bombs the place
    /// where it lands.
    /// </summary>
    public static readonly Template GreeSmokeGranade = Make(
        "GreeSmokeGranade",
        HandWeapons.SmokeGrenade.Mesh,
        0.15f,
        static grenade =>
        {
            grenade.Add(new GreeSmokeGranade { JetPrefab = [StrikeJet.Template] });
            var charge = grenade.Require<Explosion>();
            charge.weaponType = Weapon.GreeSmokeGranade;
            charge.canHit = true;
        });

    private static Template Make(string name, Mesh mesh, float radius, Action<SceneObject> addRest) => new(name, projectile =>
    {
        projectile.Layer = Layers.Number("weapon");
        projectile.Add(new MeshRenderer { Mesh = mesh });
        projectile.Add(new AudioSource { Group = GameMixer.Field });
        projectile.Add(new SphereCollider { Radius = radius, IsTrigger = true });
        projectile.Add(new Body { IsKinematic = true, IsProjectile = true });
        projectile.Add<NetObject>();
        projectile.Add<Explosion>();
        projectile.Add<Trajectory>();
        addRest(projectile);
    });

    /// <summary>
    /// Missiles that follow a target send their pose to clients, because only the server knows where they turn.
    /// </summary>
    private static Template MakeMissile(string name, float size, trajectoryType flight, float turn = 0) =>
        Make(name, Missile(size), 0.12f * size, missile =>
        {
            var fire = new SceneObject("Fire", missile)
            {
                LocalPosition = new(0, 0, -0.5f * size),
                LocalRotation = Rotations.FromEuler(0, 180, 0),
            };
            var path = missile.Require<Trajectory>();
            path.m_trajectoryType = flight;
            path.m_maxTurn = turn;
            path.m_TrailRendererPrefab = MissileTrail;
            path.m_ParticleSystem = fire.Add(new ParticleSystem
            {
                PlaysWhenEnabled = false,
                Settings = ParticleKinds.Fire with
                {
                    PerSecond = 60,
                    Speed = 2,
                    Spread = 6,
                    Radius = 0.03f,
                    Size = new(0.3f * size, 0.45f * size),
                    Lifetime = new(0.06f, 0.14f),
                    Acceleration = default,
                },
            });
            if (flight == trajectoryType.TreekTarget)
                missile.Add(new KvoNetworkTransform { transformSyncMode = TransformSyncMode.SyncTransform });
        });

    private static Template MakeTrail(string name, float width, float seconds, Color colour) => new(name, trail =>
        trail.Add(new Trail
        {
            Width = width,
            EndWidth = 2.5f,
            Time = seconds,
            Colour = colour,
            Region = Sprites.Band,
        }));

    private static void AddTracer(SceneObject projectile, float width, float seconds, Color colour, float glow) =>
        projectile.Add(new Trail
        {
            Width = width,
            EndWidth = 0.3f,
            Time = seconds,
            Colour = colour,
            Glow = glow,
        });

    // Shells are larger than real ones, so that players see them from above.
    private static Mesh Shell() => new MeshBuilder().Plain(0xC79A4A)
        .Turned(new(0, 0, -0.25f), new(0, 0, 1), 8, new(0, 0.09f), new(0.08f, 0.1f), new(0.28f, 0.1f))
        .Plain(0x6A6C70).Turned(new(0, 0, 0.03f), new(0, 0, 1), 8, new(0, 0.1f), new(0.12f, 0.08f), new(0.26f, 0))
        .Build("shell");

    private static Mesh Round() =>
        new MeshBuilder().Plain(0xE0B45A).Cylinder(new(0, 0, -0.1f), new(0, 0, 0.1f), 0.03f, 0.01f, 5).Build("round");

    private static Mesh Egg() => new MeshBuilder().Plain(0x4E5B3A).Ball(default, 0.12f, 0.02f)
        .Plain(0x8A8C8E).Box(new(0, 0.13f, 0), new(0.06f, 0.08f, 0.06f), 0.01f)
        .Build("grenade");

    private static Mesh Bomb() => new MeshBuilder().Plain(0xF4ECDA).Turned(
        new(0, 0, -0.75f), new(0, 0, 1), 10, new(0, 0.1f), new(0.45f, 0.33f), new(0.95f, 0.36f), new(1.35f, 0.25f),
        new(1.62f, 0))
        .Plain(0xD2483A).Cylinder(new(0, 0, 0.05f), new(0, 0, 0.3f), 0.375f, 0.365f, 10)
        .Plain(0x3A3D42).Box(new(0, 0, -0.72f), new(0.78f, 0.04f, 0.42f), 0.01f)
        .Box(new(0, 0, -0.72f), new(0.04f, 0.78f, 0.42f), 0.01f)
        .Build("bomb");

    private static Mesh Missile(float size)
    {
        var b = new MeshBuilder().Placed(Matrix4x4.CreateScale(size));
        b.Plain(0xE9E6DF).Cylinder(new(0, 0, -0.5f), new(0, 0, 0.32f), 0.1f, sides: 8, bevel: 0.02f);
        b.Plain(0xD2483A).Turned(new(0, 0, 0.31f), new(0, 0, 1), 8, new(0, 0.1f), new(0.12f, 0.07f), new(0.24f, 0));
        b.Plain(0x55575A);
        for (var i = 0; i < 2; i++)
            b.Box(new(0, 0, -0.4f), i == 0 ? new(0.42f, 0.02f, 0.16f) : new(0.02f, 0.42f, 0.16f), 0.005f);
        return b.Build($"missile {size}");
    }
}
