namespace Ironvale.Gallery.Exhibits.Diorama;

/// <summary>Trees, bushes, rocks, grass and flowers on free ground. There are a few models of each, drawn many times.</summary>
internal sealed class Woods(HeightField land, List<(Vector2 At, float Radius)> taken)
{
    private readonly RandomSource random = new(7);

    public void Grow()
    {
        var firs = Models(4, 0x3C7A48, 0x4E8F50, (b, i) => b.Conifer(default, 2.1f + i * 0.35f));
        var oaks = Models(3, 0x6FA044, 0x86B04C, (b, i) => b.Broadleaf(default, 1.9f + i * 0.35f));
        var bushes = Models(2, 0x5E9440, 0x6D9E46, (b, i) => b.Bush(default, 0.4f + i * 0.1f));
        var rocks = Models(4, 0x9B948B, 0xB1A99E, (b, i) => b.Rock(default, 0.28f + i * 0.12f));
        var tufts = Models(2, 0x9CBF5C, 0x7DA84C, BuildTuft);
        for (var i = 0; i < 11; i++)
            PlantGroup(i % 3 == 0 ? oaks : firs);
        Scatter(oaks, 10, 1);
        Scatter(firs, 10, 0.8f);
        Scatter(bushes, 26, 0.5f);
        Scatter(rocks, 34, 0.6f);
        Scatter(tufts, 200, 0.15f);
        foreach (var petals in (int[])[0xF6F1E4, 0xF2C14E, 0xD96B5E])
            PlantMeadow(Models(2, petals, petals, BuildFlower));
    }

    private static Mesh[] Models(int count, int from, int to, Func<MeshBuilder, int, MeshBuilder> build) =>
        [.. Enumerable.Range(0, count).Select(i =>
            build(
                new MeshBuilder().Vary(0.06f).In(Color.Lerp(Color.FromRgb(from), Color.FromRgb(to), (float)i / count), false),
                i)
                .Build("plant"))];

    private static MeshBuilder BuildTuft(MeshBuilder b, int index)
    {
        for (var i = 0; i < 5; i++)
        {
            var (sine, cosine) = MathF.SinCos(i * 2.4f + index);
            var root = new Vector3(sine * 0.07f, -0.02f, cosine * 0.07f);
            b.Cylinder(root, root * 2.4f + new Vector3(0, 0.2f + 0.05f * (i % 3), 0), 0.03f, 0, 3);
        }
        return b;
    }

    private static MeshBuilder BuildFlower(MeshBuilder b, int index)
    {
        var blossom = new Vector3(0.03f * index, 0.2f + 0.05f * index, 0);
        return b.Ball(blossom, 0.055f, 0, false, 0.7f)
            .Plain(0x6F9A48).Cylinder(default, blossom, 0.012f, sides: 3);
    }

    private void PlantMeadow(Mesh[] flowers)
    {
        for (var patch = 0; patch < 4; patch++)
        {
            var centre = new Vector2(random.Between(-15, 15), random.Between(-10, 10));
            for (var i = 0; i < 14; i++)
                TryPlace(flowers, centre + random.InDisc() * 1.5f, 0.1f);
        }
    }

    private void PlantGroup(Mesh[] models)
    {
        var centre = new Vector2(random.Between(-15, 15), random.Between(-10.5f, 10.5f));
        for (var i = 0; i < 6; i++)
            TryPlace(models, centre + random.InDisc() * 2.2f, 0.75f);
    }

    private void Scatter(Mesh[] models, int count, float radius)
    {
        for (var i = 0; i < count; i++)
            TryPlace(models, new Vector2(random.Between(-16.4f, 16.4f), random.Between(-11.4f, 11.4f)), radius);
    }

    private void TryPlace(Mesh[] models, Vector2 at, float radius)
    {
        var onRoad = MathF.Abs(at.Y - Land.RoadAt(at.X)) < 1.7f + radius;
        if (onRoad || MathF.Abs(at.X) > 16.4f || MathF.Abs(at.Y) > 11.4f
            || taken.Exists(spot => Vector2.Distance(spot.At, at) < spot.Radius + radius))
            return;
        if (radius > 0.3f)
            taken.Add((at, radius * 0.8f));
        var plant = new SceneObject("Plant")
        {
            LocalPosition = land.On(at.X, at.Y),
            LocalRotation = Rotations.FromEuler(0, random.Between(0, 360), 0),
        };
        plant.LocalScale = new Vector3(random.Between(0.85f, 1.2f));
        plant.Add(new MeshRenderer { Mesh = random.Pick(models) });
    }
}
