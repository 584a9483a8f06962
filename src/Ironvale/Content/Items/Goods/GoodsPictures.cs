using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Items.Goods;

/// <summary>
/// Pictures of the things that the garage sells, made from small models. The models are about one metre high and face towards
/// positive z.
/// </summary>
internal static class GoodsPictures
{
    private const int Side = 256;

    // Sizes as a share of the picture's side.
    private const float PipWidth = 0.1f;
    private const float PipHeight = 0.055f;

    private static readonly Color pip = Color.FromRgb(0xFFB347);
    private static readonly Color pipEdge = Color.FromRgb(0x2A1A08);

    private static readonly Dictionary<string, Action<MeshBuilder>> shapes = new()
    {
        ["Engine"] = VehicleGoods.Engine,
        ["Plate"] = VehicleGoods.Plate,
        ["TurretRing"] = VehicleGoods.TurretRing,
        ["Sight"] = VehicleGoods.Sight,
        ["Shells"] = VehicleGoods.Shells,
        ["Barrel"] = VehicleGoods.Barrel,
        ["Mine"] = EquipmentGoods.Mine,
        ["MagneticMine"] = EquipmentGoods.MagneticMine,
        ["ProximityMine"] = EquipmentGoods.ProximityMine,
        ["SeekingMine"] = EquipmentGoods.SeekingMine,
        ["Charge"] = EquipmentGoods.Charge,
        ["Box"] = EquipmentGoods.Box,
        ["GunStand"] = EquipmentGoods.GunStand,
        ["Missile"] = EquipmentGoods.Missile,
        ["Missiles"] = EquipmentGoods.Missiles,
        ["Drone"] = EquipmentGoods.Drone,
        ["MissileDrone"] = EquipmentGoods.MissileDrone,
        ["Binoculars"] = EquipmentGoods.Binoculars,
        ["Dish"] = EquipmentGoods.Dish,
        ["Satellite"] = EquipmentGoods.Satellite,
        ["Shield"] = EquipmentGoods.Shield,
        ["Coins"] = BoosterGoods.Coins,
        ["LuckyCoin"] = BoosterGoods.LuckyCoin,
        ["Chest"] = BoosterGoods.Chest,
        ["Crown"] = BoosterGoods.Crown,
        ["RedMedal"] = static b => BoosterGoods.Medal(b, 0xD9483B),
        ["BlueMedal"] = static b => BoosterGoods.Medal(b, 0x4079C8),
    };

    private static readonly Dictionary<string, Template> models = shapes.ToDictionary(
        static shape => shape.Key,
        static shape => new Template($"Goods{shape.Key}", model => model.Add(new MeshRenderer { Mesh = Build(shape.Key) })));

    public static IReadOnlyCollection<string> Names => shapes.Keys;

    /// <summary>
    /// Does the same as <see cref="Of"/>, but fails with a list of all pictures when a file names an unknown one.
    /// </summary>
    public static Texture Require(string file, string entry, string name, int steps = 0) => Of(name, steps)
        ?? throw ContentFile.Fail(file, entry, $"there is no picture {name}, but {string.Join(", ", Names)}.");

    /// <summary>Makes a picture with a transparent background. Returns null for an unknown name.</summary>
    /// <param name="name">One of <see cref="Names"/>.</param>
    /// <param name="steps">The number of marks below the model, which tell the steps of an upgrade apart.</param>
    public static Texture? Of(string name, int steps = 0)
    {
        if (!models.TryGetValue(name, out var model))
            return null;
        var plain = ModelPicture.Make(model, Color.White, Side);
        return steps == 0 ? plain : new Texture($"{name} {steps}", Side, Side, painter =>
        {
            var picture = plain.Picture;
            Mark(painter.Fill(at => picture[(int)(at.X * Side), (int)(at.Y * Side)]), steps);
        });
    }

    private static Mesh Build(string name)
    {
        var b = new MeshBuilder().Vary(0.02f);
        shapes[name](b);
        return b.Build(name);
    }

    private static void Mark(Painter painter, int steps)
    {
        const float step = PipWidth * 1.3f;
        for (var i = 0; i < steps; i++)
        {
            var left = 0.5f + (i - steps / 2f) * step + (step - PipWidth) / 2;
            painter.Box(new Rect(left - 0.012f, 0.93f - 0.012f, PipWidth + 0.024f, PipHeight + 0.024f), pipEdge, PipHeight / 2)
                .Box(new Rect(left, 0.93f, PipWidth, PipHeight), pip, PipHeight / 2);
        }
    }
}
