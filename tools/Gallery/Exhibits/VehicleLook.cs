/*
 * Sets out five toy tanks that differ only in their look, from plain paint to camouflage with full
 * wear and both stickers. The patterns and stickers are painted by formula into two atlases. Show
 * gives all the tanks one shared material, and SetLook writes what differs into the properties of
 * each renderer. AddSticker then attaches decals to some of the tanks.
 */
using Ironvale.Gallery.Exhibits.Diorama;

namespace Ironvale.Gallery.Exhibits;

/// <summary>What a player can choose for a vehicle: paint, camouflage, stickers; and the wear that comes by itself.</summary>
public class VehicleLook : Exhibit
{
    /// <summary>
    /// The order matters: SetLook takes the first two patterns by index, blotches as 0 and stripes
    /// as 1, and finds only the wear by name.
    /// </summary>
    private static readonly TextureAtlas Patterns = new("patterns", 256,
        ("blotches", painter => painter.Fill(at => PartOf(MathF.Sin(at.X * 13 + 2 * MathF.Sin(at.Y * 9)) + MathF.Sin(at.Y * 11 + at.X * 4)))),
        ("stripes", painter => painter.Fill(at => PartOf(2 * MathF.Sin((at.X + at.Y * 0.6f) * 14 + MathF.Sin(at.Y * 16))))),
        ("wear", painter => painter.Fill(at => Scratch(at))));

    private static readonly TextureAtlas Stickers = new("stickers", 128,
        ("star", painter => painter.Disc(new(0.5f), 0.48f, Color.White).Disc(new(0.5f), 0.42f, Color.FromRgb(0x2C4B7C)).Star(new(0.5f, 0.52f), 0.4f, 5, Color.White)),
        ("number", painter => painter.Line(new(0.3f, 0.2f), new(0.62f, 0.2f), 0.12f, Color.White).Line(new(0.62f, 0.2f), new(0.42f, 0.82f), 0.12f, Color.White)));

    public override string About => "paint, camouflage, wear and stickers";

    public override void Show()
    {
        var land = new HeightField(40, 20, 2, (_, _) => 0);
        new SceneObject("Ground").Add<MeshRenderer>(renderer =>
        {
            renderer.Mesh = new MeshBuilder().Vary(0.02f).Ground(land, (_, _) => Color.FromRgb(0x8C9AA8)).Build("ground");
            renderer.Material = Material.Ground;
        });
        var material = new Material("vehicle") { Patterns = Patterns.Texture };
        for (var i = 0; i < 5; i++)
        {
            var tank = ToyTank.Place(land, -7 + i * 3.5f, 0, 150, 25, Color.FromRgb(0x7E9A5B));
            foreach (var renderer in tank.GetAllInTree<MeshRenderer>())
            {
                renderer.Material = material;
                SetLook(renderer.Properties, i);
            }
            // Tank 1 gets the star, tank 2 the number, and tank 4 both. The star belongs to the
            // turret and the number to the tank itself, so each position is relative to that part.
            if (i is 1 or 4)
                AddSticker(tank.Find("Turret")!, "star", new(0, 0.5f, -0.1f), Rotations.FromEuler(90, 0, 0), 0.55f);
            if (i is 2 or 4)
                AddSticker(tank, "number", new(0, 0.75f, 1), Rotations.FromEuler(60, 180, 0), 0.6f);
        }
        var camera = new SceneObject("Camera").Add<Camera>();
        (camera.HalfHeight, camera.Background, camera.ShowsGroundMarks) = (4.9f, Color.FromRgb(0x2B3648), true);
        var rotation = Rotations.FromEuler(42, 0, 0);
        camera.Object.SetPose(Vector3.Transform(new Vector3(0, 0.4f, -30), rotation), rotation);
    }

    private static void SetLook(PropertySet look, int number)
    {
        look.Set("_DestructUV", Patterns.Find("wear")!.Value);
        // Only the last two tanks show wear, tank 3 at half strength and tank 4 in full.
        look.Set("_DestructScale", number switch { 3 => 0.5f, 4 => 1, _ => 0 });
        // Tank 0 stops here and keeps its plain paint, as no camouflage values are set for it.
        if (number == 0)
            return;
        look.Set("_CamoScale", 1f);
        look.Set("_ColorSurface", Color.White);
        look.Set("_CamoPatternUV", Patterns[number % 2]);
        // Even tanks get blotches in earthy tints, odd ones stripes in greys.
        var tints = number % 2 == 0 ? (0xC9B27C, 0x8A5A3A, 0x6F7F4A, 0x3E3A30) : (0xDFE3E6, 0x9AA6B0, 0x5E6C7A, 0x2F3842);
        look.Set("_CamoBlackTint", Color.FromRgb(tints.Item1));
        look.Set("_CamoRedTint", Color.FromRgb(tints.Item2));
        look.Set("_CamoGreenTint", Color.FromRgb(tints.Item3));
        look.Set("_CamoBlueTint", Color.FromRgb(tints.Item4));
    }

    private static void AddSticker(SceneObject onto, string name, Vector3 at, Quaternion turned, float size)
    {
        var sticker = new SceneObject("Sticker", onto) { LocalPosition = at, LocalRotation = turned, LocalScale = new(size) };
        sticker.Add<Decal>(decal =>
        {
            (decal.Atlas, decal.Onto) = (Stickers, onto);
            decal.Select(name);
            decal.BakeLate();
        });
    }

    /// <summary>
    /// Turns a height between -2 and 2 into one of four pure marker colours, which stand for the
    /// four tints that SetLook sets. For example, 1.5 gives red, 0.5 green, 0 black and -1.5 blue.
    /// The order of the cases counts, since 1.5 would also pass the second test.
    /// </summary>
    private static Color PartOf(float height) => height switch
    {
        > 1.1f => new Color(1, 0, 0),
        > 0.3f => new Color(0, 1, 0),
        < -1.1f => new Color(0, 0, 1),
        _ => new Color(0, 0, 0),
    };

    /// <summary>
    /// The product of the waves lies between -1 and 1 and drives both colour and opacity. A value
    /// of 0 gives an alpha of 0.2; below about -0.22 the spot is clear, and from about 0.89 it is
    /// fully covered.
    /// </summary>
    private static Color Scratch(Vector2 at)
    {
        var rough = MathF.Sin(at.X * 17 + 3 * MathF.Sin(at.Y * 9)) * MathF.Sin(at.Y * 21 + 2 * MathF.Sin(at.X * 13)) * (0.8f + 0.2f * MathF.Sin(at.X * 90 + at.Y * 50));
        return Color.Lerp(Color.FromRgb(0x3A2E28), Color.FromRgb(0x8A5434), rough).WithAlpha(Math.Clamp(0.2f + rough * 0.9f, 0, 1));
    }
}
