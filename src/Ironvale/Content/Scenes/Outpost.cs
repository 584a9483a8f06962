using Ironvale.Engine.Graphics;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Content.Scenes;

/// <summary>Three vehicles on watch at the edge of a wood. The menu's texts stand on the left, so they are on the right.</summary>
internal static class Outpost
{
    private static readonly Quaternion View = Rotations.FromEuler(36, 34, 0);
    private static readonly (float X, float Z, float Turn, int Paint)[] Tanks = [(1.5f, 2.6f, 205, 0x4E8AD0), (6.5f, 5.2f, 190, 0xDE5B44), (8.2f, -1.6f, 228, 0xE8B23A)];

    public static void Build(SceneObject camera)
    {
        var field = new HeightField(64, 64, 2, static (x, z) => 0.5f * MathF.Sin(x * 0.23f + 1) * MathF.Cos(z * 0.19f) + MathF.Max(0, (z - 8) * 0.12f));
        Add("Ground", new MeshBuilder().Vary(0.05f).Ground(field, static (at, _) =>
            Color.Lerp(Color.FromRgb(0x7FA850), Color.FromRgb(0xA5BB63), 0.5f + 0.5f * MathF.Sin(at.X * 0.4f + at.Z * 0.3f))), Material.Ground);
        Add("Wood", GrowWood(field), Material.Plain);
        PlaceVehicles(field);
        var middle = new Vector3(1.2f, 0.6f, 2.4f);
        camera.SetPose(middle + Vector3.Transform(new Vector3(0, 0, -60), View), View);
    }

    private static MeshBuilder GrowWood(HeightField field)
    {
        var (wood, chance) = (new MeshBuilder().Vary(0.05f), new RandomSource(5));
        for (var i = 0; i < 420; i++)
        {
            var (x, z) = (chance.Between(-30, 30), chance.Between(-24, 30));
            if (Tanks.Any(tank => Vector2.Distance(new(x, z), new(tank.X, tank.Z)) < 4.2f))
                continue;
            var at = field.On(x, z);
            // Thick behind the tanks, loose before them.
            if (z + x * 0.4f > 8 + 2 * MathF.Sin(x * 0.5f))
                wood = i % 4 == 0 ? wood.Plain(0x75A84A).Broadleaf(at, chance.Between(3, 4.4f)) : wood.Plain(0x4C8A50).Conifer(at, chance.Between(3.4f, 5.6f));
            else if (i % 5 == 0)
                wood.Plain(0x8F8C86).Rock(at, chance.Between(0.2f, 0.6f));
            else if (i % 3 == 0)
                wood.Plain(0x5E8F3E).Bush(at, chance.Between(0.3f, 0.7f));
        }
        return wood;
    }

    /// <summary>The player's own vehicle stands in front; two others keep it company, which may be others tomorrow.</summary>
    private static void PlaceVehicles(HeightField field)
    {
        var company = new RandomSource(RandomSource.NewSeed());
        for (var i = 0; i < Tanks.Length; i++)
        {
            var (x, z, turn, paint) = Tanks[i];
            new SceneObject("Vehicle") { Position = field.On(x, z), Rotation = Rotations.FromEuler(0, turn, 0) }.Add<ParkedVehicle>(parked =>
            {
                parked.Paint = Color.FromRgb(paint);
                if (i > 0 && TankLibrary.InstanceExists)
                    parked.Vehicle = TankLibrary.GetTankDataForIndex(company.Whole(0, TankLibrary.GetNumberOfDefinitions())).id;
            });
        }
    }

    private static void Add(string name, MeshBuilder shape, Material material) =>
        new SceneObject(name).Add<MeshRenderer>(renderer => (renderer.Mesh, renderer.Material) = (shape.Build(name), material));
}
