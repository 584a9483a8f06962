using Ironvale.Gallery.Exhibits.Diorama;

namespace Ironvale.Gallery.Exhibits;

/// <summary>A battle as a diorama on a table: light, soft shadows, particles, marks on the ground.</summary>
public class LitScene : Exhibit
{
    private static readonly Color Blue = Color.FromRgb(0x4E8AD0);
    private static readonly Color Red = Color.FromRgb(0xDE5B44);

    public override string About => "a battle as a diorama on a table";

    public override float SecondsBeforePicture => 2.5f;

    public override void Show()
    {
        var land = Land.Build();
        Props.Build(land);
        (float X, float Z, float Turn, float Turret, Color Paint)[] tanks =
        [
            (-2.9f, -1.1f, 62, -12, Blue), (-9, -4.6f, 78, -10, Blue), (-6.6f, 3.6f, 50, 18, Blue),
            (5.2f, -1.6f, -72, -22, Red), (3.6f, 3.9f, -140, 40, Red), (13.2f, 0.8f, -96, 8, Red),
        ];
        new SceneObject("Battle").Add<Battle>(battle =>
        {
            battle.Land = land;
            foreach (var (x, z, turn, turret, paint) in tanks)
                battle.Tanks.Add(ToyTank.Place(land, x, z, turn, turret, paint));
        });
        foreach (var (x, z, size) in ((float, float, float)[])
        [
            (1.2f, -5.6f, 4), (7.6f, -5.4f, 2.8f), (-1.6f, 3.6f, 3.4f), (-10.5f, -7.6f, 3.2f), (9.6f, -0.4f, 3),
        ])
            Marks.AddCrater(land, x, z, size, x * 40);
        new Woods(land,
        [
            (new(8.6f, 5.2f), 3.6f),
            (new(-6.5f, 2), 2.4f),
            .. tanks.Select(tank => (new Vector2(tank.X, tank.Z), 2.3f)),
        ]).Grow();

        var camera = new SceneObject("Camera").Add<Camera>();
        camera.HalfHeight = 12.6f;
        camera.Background = Color.FromRgb(0xECE2D0);
        camera.ShowsGroundMarks = true;
        var rotation = Rotations.FromEuler(39, 34, 0);
        camera.Object.SetPose(Vector3.Transform(new Vector3(0.2f, -0.6f, -60), rotation), rotation);
        camera.Lighting.Haze = Color.FromRgb(0xEDE1CC).WithAlpha(0.5f);
        camera.Lighting.HazeHeights = (-7, 0.3f);
    }
}
