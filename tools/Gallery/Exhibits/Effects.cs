using Ironvale.Gallery.Exhibits.Diorama;

namespace Ironvale.Gallery.Exhibits;

/// <summary>All kinds of particles, and other things that shine or are transparent.</summary>
public class Effects : Exhibit
{
    private static readonly Material Bubble = new("bubble", Surface.Glow) { Colour = Color.FromRgb(0x5AC8FF) };
    private static readonly Material Glass = new("glass", Surface.Transparent) { Colour = new(0.6f, 0.85f, 0.95f, 0.45f) };

    public override string About => "smoke, haze, fire, sparks, dust, debris, a shield, a beam, glass";

    public override float SecondsBeforePicture => 3.3f;

    public override void Show()
    {
        var land = new HeightField(30, 16, 1, (x, z) => 0.12f * MathF.Sin(x) * MathF.Cos(z));
        new SceneObject("Ground").Add(new MeshRenderer
        {
            Mesh = new MeshBuilder().Vary(0.04f).Ground(land, (_, _) => Color.FromRgb(0x5D6B57)).Build("ground"),
            Material = Material.Ground,
        });
        ParticleSettings[] kinds =
        [
            ParticleKinds.Smoke,
            ParticleKinds.Haze,
            ParticleKinds.Fire,
            ParticleKinds.Dust,
            ParticleKinds.Sparks,
            ParticleKinds.Debris,
        ];
        for (var i = 0; i < kinds.Length; i++)
            AddParticles(kinds[i], land.On(-7.5f + i * 3, 2));
        ShowShield(ToyTank.Place(land, -5, -2.6f, 120, 20, Color.FromRgb(0x4E8AD0)));
        ShowBeam(land);
        new SceneObject("Glass") { LocalPosition = land.On(5.6f, -2.8f) + Vector3.UnitY }.Add(new MeshRenderer
        {
            Mesh = new MeshBuilder().Painted().Box(default, new(2, 2, 2), 0.1f).Build("glass"),
            Material = Glass,
        });
        new SceneObject("Lamp") { LocalPosition = land.On(7.5f, -1.4f) + Vector3.UnitY }.Add(new PointLight
        {
            Colour = Color.FromRgb(0xFFB45A),
            Intensity = 2.5f,
            Range = 5,
        });

        var camera = new SceneObject("Camera").Add<Camera>();
        camera.HalfHeight = 5.4f;
        camera.Background = Color.FromRgb(0x1E2632);
        camera.ShowsGroundMarks = true;
        camera.Lighting.Sun = Color.FromRgb(0x9A8F80);
        camera.Lighting.Sky = Color.FromRgb(0x4A5A78);
        var rotation = Rotations.FromEuler(36, 0, 0);
        camera.Object.SetPose(Vector3.Transform(new Vector3(0, 1.4f, -30), rotation), rotation);
    }

    private static void AddParticles(ParticleSettings kind, Vector3 at)
    {
        var source = new SceneObject("Source") { LocalPosition = at, LocalRotation = Rotations.Look(Vector3.UnitY) };
        source.Add(new ParticleSystem
        {
            Settings = kind.Loops ? kind : kind with { Loops = true, Burst = 0, PerSecond = kind.Burst },
        });
    }

    private static void ShowShield(SceneObject tank) =>
        new SceneObject("Shield", tank) { LocalPosition = new(0, 0.5f, 0), LocalScale = new(4.2f) }.Add<MeshRenderer>(renderer =>
        {
            renderer.Mesh = new MeshBuilder().Painted().Vary(0.1f).Ball(default, 0.5f).Build("bubble");
            renderer.Material = Bubble;
            renderer.Properties.Set("_Gamma", 1.6f);
        });

    private static void ShowBeam(HeightField land)
    {
        var gun = ToyTank.Place(land, 0.3f, -2.8f, 90, 0, Color.FromRgb(0xDE5B44));
        gun.Find("Turret")!.Add<Line>(line =>
        {
            line.Points.AddRange([ToyTank.Muzzle, ToyTank.Muzzle + new Vector3(0, 0, 5)]);
            line.Width = 0.07f;
            line.Colour = Color.FromRgb(0xFF4A3A);
            line.Glow = 0.9f;
        });
    }
}
