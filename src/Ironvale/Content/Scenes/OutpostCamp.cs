/*
 * Builds the camp on the height field that Outpost passes in. Places are in Outpost's picture
 * coordinates, metres right and away from its middle point, and On turns them into points on the
 * ground. Build first collects everything that stands still in one mesh, then adds the fire,
 * soldiers, flag and birds as objects of their own. Outpost's wood asks Covers where no plant may
 * grow, so moving a tent, the tower or the flag moves its clearing too.
 */
using Ironvale.Content.Maps.Life;
using Ironvale.Content.Soldiers;
using Ironvale.Engine.Animation;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Scenes;

/// <summary>The camp of the main menu: tents around a fire, a flag, a tower, and soldiers with their things.</summary>
internal sealed class OutpostCamp(HeightField land)
{
    /// <summary>
    /// Covers has no entry for the fire. Outpost.IsTrodden scales this place to (6.4, 7), only 0.1
    /// from the middle of its clearing, and nothing grows on trodden ground. Moving the fire far
    /// from there could put it among trees. The sandbag arc is centred on it as well.
    /// </summary>
    private static readonly Vector2 Fire = new(6.4f, 5.6f);
    // The soldiers around the fire. The last number is the soldier's idle movement, a value of the animator's "Animation_int".
    private static readonly (Template Who, Vector2 At, float Turn, int Idle)[] Crew =
    [
        (GreenMilitary.Guard, new(4.7f, 5.1f), 62, 9),
        (Military.Recruit, new(6.7f, 7.2f), 178, 1),
        (Police.Pilot, new(8.1f, 5.9f), 262, 5),
    ];

    private static readonly Vector2 Flag = new(2.7f, 7.2f);
    private static readonly Vector2 Tower = new(14.2f, 9.6f);
    /// <summary>
    /// These turns go to the mesh builder as they are, while GatherCrew adds the camera's turn to
    /// those of the soldiers.
    /// </summary>
    private static readonly (Vector2 At, float Turn)[] Tents = [(new(5, 10.4f), 96), (new(9.8f, 10.4f), 152)];

    /// <summary>Tells whether a tent, the tower or the flag stands at a place.</summary>
    public static bool Covers(Vector2 place) =>
        Vector2.Distance(place, Tower) < 3.4f || Vector2.Distance(place, Flag) < 2
            || Array.Exists(Tents, tent => Vector2.Distance(tent.At, place) < 3.6f);

    public void Build()
    {
        // One builder collects all the fixed parts. Each At call sets the place and turn for the
        // shapes that follow, so the Add methods can use coordinates around their own origin.
        var camp = new MeshBuilder().Vary(0.05f);
        foreach (var (at, turn) in Tents)
            AddTent(camp.At(On(at), turn));
        AddTower(camp.At(On(Tower), 222));
        AddFireplace(camp.At(On(Fire)));
        AddStores(camp);
        Outpost.Show("Camp", camp.Home().Build("camp"), Material.Plain);
        LightFire();
        GatherCrew();
        HoistFlag();
        for (var i = 0; i < 3; i++)
            AddBird(i);
    }

    private void GatherCrew()
    {
        // The turns in Crew are relative to the direction of the camera, so its 34 degrees are
        // added: the guard's 62 becomes 96. That keeps the soldiers turned towards the fire if the
        // view is turned.
        foreach (var (who, at, turn, idle) in Crew)
            who.Place(On(at), Rotations.FromEuler(0, turn + Outpost.Turn, 0)).Require<Animator>().Set("Animation_int", idle);
    }

    private Vector3 On(Vector2 at) => Outpost.On(land, at);

    internal static void AddTent(MeshBuilder b)
    {
        b.Plain(0x8B9A5E).Extrude(default, 3.4f, 0.05f, new(-1.5f, 0), new(0, 2), new(1.5f, 0));
        // The tent is 3.4 long, so its end lies at 1.7. This dark entrance is centred at 1.66 and
        // 0.14 thick, so it reaches 1.73 and shows in front of the end wall.
        b.Plain(0x4E5638).Extrude(new(1.66f, 0, 0), 0.14f, 0.01f, new(-0.6f, 0), new(0, 1.45f), new(0.6f, 0));
        foreach (var side in (float[])[-1, 1])
            b.Plain(0x6B4A32).Cylinder(new(1.78f, 0, 0), new(1.78f, 2.15f, 0), 0.05f, sides: 6)
                .Plain(0xD8CBA8).Cylinder(new(1.2f * side, 1.1f, 1), new(1.9f * side, 0, 2.1f), 0.02f, sides: 4);
    }

    internal static void AddTower(MeshBuilder b)
    {
        foreach (var x in (float[])[-1, 1])
        {
            // The legs start 0.2 below the ground so that they don't float on a slope, and lean
            // inwards from 1.25 to 0.9.
            foreach (var z in (float[])[-1, 1])
                b.Plain(0x7A5638).Cylinder(new(x * 1.25f, -0.2f, z * 1.25f), new(x * 0.9f, 4.9f, z * 0.9f), 0.11f, sides: 6);
            b.Plain(0x8F6B47).Cylinder(new(x * 1.2f, 0.4f, -1.2f), new(x * 1, 2.8f, 1), 0.06f, sides: 5);
            // The second box uses x as its place along z, so the two passes of the outer loop make
            // the railings of all four sides.
            b.Box(new(x * 1.1f, 3.55f, 0), new(0.08f, 0.7f, 2.3f), 0.02f)
                .Box(new(0, 3.55f, x * 1.1f), new(2.3f, 0.7f, 0.08f), 0.02f);
        }
        b.Plain(0xA07B52).Box(new(0, 3.1f, 0), new(2.5f, 0.16f, 2.5f), 0.03f);
        b.Plain(0xB5563C).Block(new(0, 4.85f, 0), new(3, 3), new(0.3f, 0.3f), 1, 0.05f);
    }

    private static void AddFireplace(MeshBuilder b)
    {
        for (var i = 0; i < 8; i++)
        {
            var (sine, cosine) = MathF.SinCos(i * MathF.Tau / 8);
            b.Plain(0x8F8C86).Rock(new(sine * 0.62f, 0, cosine * 0.62f), 0.2f);
        }
        // Three logs, 120 degrees apart, lean from the ground to one shared tip at a height of
        // 0.5.
        for (var i = 0; i < 3; i++)
            b.Plain(0x5B4030).Cylinder(
                Vector3.Transform(new(0.45f, 0, 0), Rotations.FromEuler(0, i * 120, 0)), new(0, 0.5f, 0), 0.08f, sides: 6);
    }

    private void AddStores(MeshBuilder b)
    {
        // Each crate is raised by half its size to stand on its base. The third has an extra lift
        // of 1, the height of the first crate, on which it rests; resizing the first means
        // changing that lift. The band is 4% wider than the crate, so it stands out.
        foreach (var (x, y, up, turn, size) in (ReadOnlySpan<(float, float, float, float, float)>)
            [
                (12.2f, -0.3f, 0, 10, 1), (13.3f, 0.2f, 0, 35, 0.9f), (12.6f, -0.1f, 1, 25, 0.8f), (7.3f, 11.6f, 0, 50, 1),
                (2.2f, 3.6f, 0, 20, 0.9f), (1.4f, 3, 0, 60, 0.7f),
            ])
            b.At(On(new(x, y)) + Vector3.UnitY * up, turn).Plain(0xB98D5E).Box(new(0, size / 2, 0), new(size), 0.05f)
                .Plain(0x8F6B47).Box(new(0, size / 2, 0), new(size * 1.04f, size * 0.16f, size * 1.04f), 0.02f);
        // The barrels are outlines turned around an upright axis. Each pair is a height and a
        // radius, and the two places with 0.37 instead of 0.34 form the hoops.
        foreach (var (x, y, colour) in (ReadOnlySpan<(float, float, int)>)
        [
            (10.6f, 7.9f, 0x5F8FA6), (11.5f, 7.7f, 0xC9694C), (10.9f, 7, 0x5F8FA6),
        ])
            b.At(On(new(x, y))).Plain(colour).Turned(
                default, Vector3.UnitY, 10, new(0, 0.34f), new(0.3f, 0.34f), new(0.32f, 0.37f), new(0.36f, 0.34f),
                new(0.68f, 0.34f), new(0.7f, 0.37f), new(0.74f, 0.34f), new(1, 0.34f));
        // Sandbags in an arc on the side of the camp that is nearer to the camera.
        for (var i = 0; i < 27; i++)
        {
            // The 27 numbers make three rows of nine, and each higher row drops one more from its
            // end: 9, 8 and 7 bags. For example, i = 17 is number 8 of row 1 and is skipped.
            var row = i / 9;
            var number = i % 9;
            if (number >= 9 - row)
                continue;
            // A step of 5.6 degrees at a radius of 10.4 is about 1.02 metres, the length of a bag,
            // so neighbours just touch. Half a step for each row sets the bags over the joints
            // below. Changing the radius or the bag length means changing the step.
            var degrees = (number + row * 0.5f) * 5.6f + 112;
            var (sine, cosine) = MathF.SinCos(degrees * Rotations.ToRadians);
            // Rows are 0.3 apart but bags are 0.34 high, so they sink into each other slightly.
            // The term with the remainder varies each bag's turn by -4 to 4 degrees, the same in
            // each run: number 2 gives 14 % 9 - 4 = 1.
            b.At(
                On(Fire + new Vector2(sine, cosine) * 10.4f) + Vector3.UnitY * (0.16f + row * 0.3f),
                34 + degrees + number * 7 % 9 - 4)
                .Plain(0xCBB98F).Box(default, new(1.02f, 0.34f, 0.62f), 0.13f);
        }
    }

    private void LightFire()
    {
        var fire = new SceneObject("Fire") { Position = On(Fire) + new Vector3(0, 0.25f, 0) };
        fire.Add(new ParticleSystem
        {
            Settings = ParticleKinds.Fire with { PerSecond = 20, Size = new(0.5f, 0.8f), Radius = 0.2f },
        });
        // Light and smoke are children of the fire, so their heights add to its 0.25: the light is
        // 0.85 above the ground.
        new SceneObject("Light", fire) { LocalPosition = new Vector3(0, 0.6f, 0) }
            .Add(new PointLight { Colour = Color.FromRgb(0xFF8A3A), Range = 7, Intensity = 1.8f });
        new SceneObject("Smoke", fire) { LocalPosition = new Vector3(0, 0.8f, 0) }.Add(new ParticleSystem
        {
            Settings = ParticleKinds.Smoke with
            {
                PerSecond = 5,
                Size = new(0.3f, 0.55f),
                ColourOverLife = new((0, Color.FromRgb(0x8A8480)), (1, Color.FromRgb(0xD8D4CE))),
            },
        });
    }

    private void HoistFlag()
    {
        const int parts = 5;
        const float length = 0.42f;
        var pole = new SceneObject("Flag") { Position = On(Flag) };
        pole.Add(new MeshRenderer
        {
            Mesh = new MeshBuilder().Plain(0xE9DFCB).Cylinder(default, new(0, 4.5f, 0), 0.08f, 0.06f, 7)
                .Plain(0xE8B23A).Ball(new(0, 4.6f, 0), 0.14f)
                .Build("pole"),
        });
        // The cloth is 0.04 longer than the distance between two pieces, so neighbours overlap and
        // no gap opens. The dark stripe is thicker than the cloth and so shows on both sides.
        var cloth = new MeshBuilder().Plain(0xF0942F).Box(new(length / 2, 0, 0), new(length + 0.04f, 1.3f, 0.05f), 0.01f)
            .Plain(0x24304A).Box(new(length / 2, -0.28f, 0), new(length + 0.04f, 0.5f, 0.07f), 0.01f)
            .Build("cloth");
        // The wind blows the flag towards the right side of the picture.
        var last = new SceneObject("Wind", pole)
        {
            LocalPosition = new Vector3(0.06f, 3.8f, 0),
            LocalRotation = Rotations.FromEuler(0, 34, 0),
        };
        for (var i = 0; i < parts; i++)
        {
            // Each piece is a child of the one before and hangs at its far end, so the movement of
            // one carries all the later ones. The first sits at the pole.
            last = new SceneObject("Cloth", last) { LocalPosition = new Vector3(i == 0 ? 0 : length, 0, 0) };
            last.Add(new MeshRenderer { Mesh = cloth });
            var delay = i * 1.1f;
            last.Add(new Waving { Delay = delay });
        }
    }

    private void AddBird(int number)
    {
        // Birds 0, 1 and 2 get heights of 5, 6 and 7 metres above the ground, with circles of 6, 8
        // and 10 metres, which keeps them apart.
        var bird = new SceneObject("Bird") { Position = On(new(4 + number * 3, 1 + number * 2)) + new Vector3(0, 5 + number, 0) };
        bird.Add(new MeshRenderer { Mesh = Bird });
        bird.Add(new Circling { Radius = 6 + number * 2, Speed = 3.2f + number * 0.5f });
    }

    /// <summary>
    /// All birds share this mesh. The first four corners are the underside of a wing and the last
    /// four its top; the faces refer to them by index, so their order must stay.
    /// </summary>
    private static readonly Mesh Bird = new MeshBuilder().Plain(0xF5EFE0).Box(default, new(0.16f, 0.14f, 0.62f), 0.05f)
        .BothSides(static side => side.Plain(0xF5EFE0).Solid(
            [
                new(0.05f, 0, 0.2f), new(0.75f, 0.2f, 0.1f), new(0.7f, 0.2f, -0.12f), new(0.05f, 0, -0.14f),
                new(0.05f, 0.05f, 0.2f), new(0.75f, 0.24f, 0.1f), new(0.7f, 0.24f, -0.12f), new(0.05f, 0.05f, -0.14f),
            ],
            [[0, 1, 2, 3], [7, 6, 5, 4], [0, 4, 5, 1], [1, 5, 6, 2], [2, 6, 7, 3], [3, 7, 4, 0]], 0))
        .Build("bird");
}
