using Ironvale.Combat.Scenery;
using Ironvale.Content.Maps.Life;
using Ironvale.Content.Models;
using Ironvale.Engine.Graphics;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Content.Scenes;

/// <summary>
/// The scene behind the main menu: a camp at the edge of a wood, with a patrol on the road in front of it. The camp is on the
/// right, since the menu covers the left side.
/// </summary>
internal static class Outpost
{
    private const float FieldOfView = 26;
    private const float Distance = 26;
    private const float RoadWidth = 3.6f;

    // Places in this class are measured from the point "Middle", as the camera sees them: metres to the right, and metres away
    // from the camera.
    private static readonly Vector2 RoadCentre = new(8, -11.2f);
    private const float RoadRadius = 26.5f;

    /// <summary>The direction in which the camera looks, in degrees clockwise from north.</summary>
    public const float Turn = 34;

    private static readonly Quaternion View = Rotations.FromEuler(27, Turn, 0);
    private static readonly Vector3 Middle = new(1.2f, 0.6f, 2.4f);

    // The place at which the camera looks. The menu covers everything to its left.
    private static readonly Vector2 Centre = new(4.6f, 3.2f);

    // The distance in metres by which the player can move the camera to each side.
    private const float LookAround = 2;

    // The parked vehicles. The first one, in front, is the player's own.
    private static readonly (Vector2 At, float Turn, int Paint)[] Parked =
        [
            (new(7.6f, -0.9f), 236, 0x6F9A4E),
            (new(12.4f, 4.6f), 246, 0xD9553E),
        ];

    public static void Build(Camera camera)
    {
        var land = new HeightField(80, 80, 1.25f, static (x, z) =>
            0.35f * MathF.Sin(x * 0.23f + 1) * MathF.Cos(z * 0.19f) + MathF.Max(0, (z - 10) * 0.12f));
        Show("Ground", new MeshBuilder().Vary(0.05f).Ground(land, ColourAt).Build("ground"), Material.Ground);
        Show("Wood", GrowWood(land).Build("wood"), Material.Plain);
        new OutpostCamp(land).Build();
        Park(land);
        Patrol(Hornet.Model, 0xE8B23A, land, 0);
        Patrol(Badger.Model, 0xDE5B44, land, 175);
        Light(camera);
        var place = On(land, Centre) + Vector3.Transform(new Vector3(0, 0, -Distance), View);
        camera.Object.SetPose(place, View);
        var around = new Vector3(LookAround);
        camera.Object.Add(new SimpleCameraScrolling
        {
            panSpeed = 8,
            MinScrollingPosition = place - around,
            MaxScrollingPosition = place + around,
        });
    }

    private static void Light(Camera camera)
    {
        camera.IsOrthographic = false;
        camera.FieldOfView = FieldOfView;
        // Late afternoon: long shadows to the right, and a visible fire.
        camera.Lighting.Sun = new(1.16f, 0.90f, 0.58f);
        camera.Lighting.Sky = new(0.38f, 0.47f, 0.64f);
        camera.Lighting.Earth = new(0.26f, 0.20f, 0.22f);
        camera.Lighting.SunDirection = Vector3.Normalize(new Vector3(0.78f, -0.62f, 0.08f));
    }

    /// <summary>Converts a place, measured from "Middle" as the camera sees it, to a point on the ground.</summary>
    public static Vector3 On(HeightField land, Vector2 at)
    {
        var place = Middle + Vector3.Transform(new Vector3(at.X, 0, at.Y), Rotations.FromEuler(0, Turn, 0));
        return land.On(place.X, place.Z);
    }

    public static void Show(string name, Mesh mesh, Material material) =>
        new SceneObject(name).Add(new MeshRenderer { Mesh = mesh, Material = material });

    private static Vector2 PictureOf(float x, float z)
    {
        var place = Vector3.Transform(new Vector3(x - Middle.X, 0, z - Middle.Z), Rotations.FromEuler(0, -Turn, 0));
        return new Vector2(place.X, place.Z);
    }

    private static Color ColourAt(Vector3 at, Vector3 normal)
    {
        var grass = Color.Lerp(
            Color.FromRgb(0x7FA850), Color.FromRgb(0xA5BB63), 0.5f + 0.5f * MathF.Sin(at.X * 0.4f + at.Z * 0.3f));
        return IsTrodden(PictureOf(at.X, at.Z)) ? Color.Lerp(Color.FromRgb(0xD2B27C), grass, 0.12f) : grass;
    }

    private static bool IsTrodden(Vector2 at) =>
        MathF.Abs(Vector2.Distance(at, RoadCentre) - RoadRadius) < RoadWidth / 2
            || Vector2.Distance(at * new Vector2(1, 1.25f), new(6.5f, 7)) < 5.4f;

    private static MeshBuilder GrowWood(HeightField land)
    {
        var wood = new MeshBuilder().Vary(0.05f);
        var chance = new RandomSource(5);
        for (var i = 0; i < 900; i++)
        {
            var place = new Vector2(chance.Between(-20, 20), chance.Between(-16, 30));
            var at = On(land, place);
            var isBehind = place.Y > 12.5f + 1.5f * MathF.Sin(place.X * 0.5f) || place.X < -6 && place.Y > 4;
            if (IsTrodden(place) || OutpostCamp.Covers(place)
                || Array.Exists(Parked, tank => Vector2.Distance(tank.At, place) < 4))
                continue;
            if (isBehind && i % 3 == 0)
                wood = i % 4 == 0
                    ? wood.Plain(0x75A84A).Broadleaf(at, chance.Between(3, 4.4f))
                    : wood.Plain(0x4C8A50).Conifer(at, chance.Between(3.4f, 5.6f));
            else if (!isBehind && i % 9 == 0)
                wood.Plain(0x8F8C86).Rock(at, chance.Between(0.15f, 0.45f));
            else if (!isBehind && i % 7 == 0)
                wood.Plain(0x5E8F3E).Bush(at, chance.Between(0.25f, 0.6f));
        }
        return wood;
    }

    /// <summary>Parks the player's vehicle, and a random one from the catalogue beside it.</summary>
    private static void Park(HeightField land)
    {
        var company = Enumerable.Range(0, TankLibrary.InstanceExists ? TankLibrary.GetNumberOfDefinitions() : 0)
            .Select(static i => TankLibrary.GetTankDataForIndex(i).id).ToList();
        new RandomSource(RandomSource.NewSeed()).Shuffle(company);
        for (var i = 0; i < Parked.Length; i++)
        {
            var (at, turn, paint) = Parked[i];
            var id = i == 0 ? "" : company.ElementAtOrDefault(i) ?? "";
            new SceneObject("Vehicle") { Position = On(land, at), Rotation = Rotations.FromEuler(0, turn, 0) }
                .Add(new ParkedVehicle { Paint = Color.FromRgb(paint), Vehicle = id });
        }
    }

    private static void Patrol(Template model, int paint, HeightField land, float degrees)
    {
        var car = model.Place(default, Quaternion.Identity);
        foreach (var part in car.GetAllInTree<MeshRenderer>(includeInactive: true))
            part.Paint = Color.FromRgb(paint);
        car.Add(new Patrolling
        {
            Land = land,
            Centre = On(land, RoadCentre),
            Radius = RoadRadius,
            Degrees = degrees,
        });
        new SceneObject("Dust", car) { LocalPosition = new Vector3(0, 0.1f, -1.8f) }.Add(new ParticleSystem
        {
            Settings = ParticleKinds.Dust,
        });
    }
}
