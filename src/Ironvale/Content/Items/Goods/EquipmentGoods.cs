/*
 * Draws mines, weapons, drones and devices from simple solids, for GoodsPictures to turn into
 * pictures. Drum and Rocket hold the shapes that several models share, and MissileDrone also
 * reuses the whole of Drone. The methods keep no state of their own: colour and placement live in
 * the builder that is passed in. Colours carry over to later shapes, and Home ends a placement
 * before shapes in the model's own axes follow.
 */
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Items.Goods;

/// <summary>Models of equipment and of its upgrades.</summary>
internal static class EquipmentGoods
{
    private const int Steel = 0x8592AC;
    private const int DarkSteel = 0x4A5468;
    private const int Olive = 0x6F7F48;
    private const int Red = 0xDD4A38;
    private const int Gold = 0xE0A83C;
    private const int White = 0xF2EFE6;
    private const int Glass = 0x6FD3F2;

    public static void Mine(MeshBuilder b)
    {
        // The drum's lid ends at 0.34, which is where the red button starts.
        Drum(b, Olive);
        b.Plain(Red).Cylinder(new(0, 0.34f, 0), new(0, 0.42f, 0), 0.14f, 0.1f, 10);
    }

    public static void MagneticMine(MeshBuilder b)
    {
        Drum(b, DarkSteel);
        // Seven blocks form the bend of the magnet, from 90 to -90 degrees in steps of 30. The
        // first and last lie 0.34 to the left and right of the centre, directly above the legs
        // drawn below.
        for (var i = 0; i < 7; i++)
        {
            var turn = Rotations.FromEuler(0, 0, 90 - i * 30);
            b.At(new(0, 0.72f, 0), turn).Plain(Red).Box(new(0, 0.34f, 0), new(0.24f, 0.2f, 0.22f), 0.03f);
        }
        b.Home();
        // The white ends are 0.01 wider and deeper than the red legs. Where the two overlap, the
        // white therefore covers the red.
        foreach (var side in (float[])[-1, 1])
            b.Plain(Red).Box(new(side * 0.34f, 0.6f, 0), new(0.2f, 0.26f, 0.22f), 0.03f)
                .Plain(White).Box(new(side * 0.34f, 0.44f, 0), new(0.21f, 0.16f, 0.23f), 0.02f);
    }

    public static void ProximityMine(MeshBuilder b)
    {
        Drum(b, DarkSteel);
        b.Plain(Gold).Cylinder(new(0, 0.3f, 0), new(0, 0.86f, 0), 0.07f, 0.05f, 8);
        // The three rings are wider than the post and spaced evenly. The ball reaches down to 0.81
        // and so encloses the post's end at 0.86.
        foreach (var height in (float[])[0.46f, 0.6f, 0.74f])
            b.Plain(Gold).Cylinder(new(0, height, 0), new(0, height + 0.05f, 0), 0.15f, sides: 10);
        b.Plain(Red).Ball(new(0, 0.98f, 0), 0.17f);
    }

    public static void SeekingMine(MeshBuilder b)
    {
        b.Plain(DarkSteel).Ball(new(0, 0.55f, 0), 0.46f);
        // The belt's radius of 0.5 exceeds the ball's 0.46, so it stands out as a band around the
        // middle.
        b.Plain(Gold).Cylinder(new(-0.2f, 0.55f, 0), new(0.2f, 0.55f, 0), 0.5f, sides: 16, bevel: 0.03f);
        b.Plain(Red).Cylinder(new(0, 0.55f, 0.44f), new(0, 0.55f, 0.54f), 0.15f, sides: 10);
        // The wheels carry the mine: with their centre at 0.42 and a radius of 0.4 they nearly
        // touch the ground. The hubs end 0.03 beyond the tyres to be seen from the side.
        foreach (var side in (float[])[-1, 1])
            b.Plain(0x2F3442).Cylinder(new(side * 0.42f, 0.42f, 0), new(side * 0.62f, 0.42f, 0), 0.4f, sides: 14, bevel: 0.05f)
                .Plain(Steel).Cylinder(new(side * 0.42f, 0.42f, 0), new(side * 0.65f, 0.42f, 0), 0.16f, sides: 8);
    }

    public static void Charge(MeshBuilder b)
    {
        // The sticks stand about 0.34 apart, twice their radius, so they touch. Their outer sides
        // are about 0.37 from the axis, which lets the band of radius 0.4 enclose them.
        foreach (var (x, z) in ((float, float)[])[(-0.17f, 0.1f), (0.17f, 0.1f), (0, -0.19f)])
            b.Plain(Red).Cylinder(new(x, 0, z), new(x, 0.9f, z), 0.17f, sides: 10, bevel: 0.02f)
                .Plain(White).Cylinder(new(x, 0.9f, z), new(x, 0.93f, z), 0.13f, sides: 10);
        b.Plain(DarkSteel).Cylinder(new(0, 0.36f, 0), new(0, 0.5f, 0), 0.4f, sides: 12);
        b.Plain(Gold).Cylinder(new(0, 0.9f, 0), new(0.12f, 1.14f, 0), 0.03f, sides: 6).Ball(new(0.14f, 1.18f, 0), 0.08f);
    }

    public static void Box(MeshBuilder b)
    {
        b.Plain(Olive).Box(new(0, 0.36f, 0), new(1.1f, 0.72f, 0.8f), 0.05f)
            .Plain(0x5C6A3A).Box(new(0, 0.74f, 0), new(1.16f, 0.12f, 0.86f), 0.04f);
        foreach (var side in (float[])[-1, 1])
            b.Plain(DarkSteel).Box(new(side * 0.36f, 0.4f, 0), new(0.1f, 0.84f, 0.9f), 0.02f);
        // Two crossed bars make the sign. It stands slightly out from the box front at 0.4, and
        // between the straps.
        b.Plain(Gold).Box(new(0, 0.36f, 0.41f), new(0.34f, 0.1f, 0.03f), 0).Box(new(0, 0.36f, 0.41f), new(0.1f, 0.34f, 0.03f), 0);
    }

    public static void GunStand(MeshBuilder b)
    {
        // One leg is drawn towards positive z and turned by thirds of a circle to make the tripod.
        foreach (var turn in (float[])[0, 120, 240])
            b.At(default, turn).Plain(DarkSteel).Cylinder(new(0, 0.55f, 0), new(0, 0, 0.55f), 0.06f, sides: 7);
        // Without Home the gun would keep the last leg's turn of 240 degrees and not face forward.
        b.Home()
            .Plain(Olive).Box(new(0, 0.74f, -0.1f), new(0.26f, 0.3f, 0.8f), 0.04f)
            .Plain(Steel).Cylinder(new(0, 0.78f, 0.25f), new(0, 0.78f, 1), 0.07f, sides: 9);
        b.Plain(DarkSteel).Cylinder(new(0, 0.78f, 0.9f), new(0, 0.78f, 1.06f), 0.11f, sides: 9)
            .Plain(Gold).Box(new(0.26f, 0.68f, 0), new(0.24f, 0.3f, 0.34f), 0.03f);
    }

    public static void Missile(MeshBuilder b) => Rocket(b, default);

    /// <summary>
    /// The rockets are also shifted in depth, so that the one on the right stands nearer the front.
    /// </summary>
    public static void Missiles(MeshBuilder b)
    {
        Rocket(b, new(-0.3f, 0, -0.1f));
        Rocket(b, new(0.3f, 0, 0.1f));
    }

    public static void Drone(MeshBuilder b)
    {
        b.Plain(Steel).Box(new(0, 0.4f, 0), new(0.5f, 0.22f, 0.7f), 0.07f).Plain(Glass).Ball(new(0, 0.36f, 0.36f), 0.13f);
        foreach (var turn in (float[])[45, 135, 225, 315])
        {
            // The placement lifts and turns a whole arm, so the motor and rotor below need no
            // angles. The arm reaches to 0.77, just past the motor's axis at 0.76.
            b.At(new(0, 0.44f, 0), turn).Plain(DarkSteel).Box(new(0, 0, 0.42f), new(0.09f, 0.07f, 0.7f), 0.02f);
            b.Cylinder(new(0, 0, 0.76f), new(0, 0.14f, 0.76f), 0.08f, sides: 8)
                .Plain(Gold).Cylinder(new(0, 0.14f, 0.76f), new(0, 0.165f, 0.76f), 0.32f, sides: 16);
        }
        b.Home();
    }

    public static void MissileDrone(MeshBuilder b)
    {
        // Drone leaves the builder at home. Rocket adds its own 0.5 to the height given here, so
        // the rocket's middle is at 0.82, above the body's top at 0.51.
        Drone(b);
        Rocket(b, new(0, 0.32f, 0));
    }

    public static void Binoculars(MeshBuilder b)
    {
        foreach (var side in (float[])[-1, 1])
        {
            // In the profile, the first number is the distance along the tube and the second the
            // radius. The tube ends at -0.55 + 1.1 = 0.55, and the glass spans that end from 0.53
            // to 0.57.
            b.Plain(Olive)
                .Turned(
                    new(side * 0.27f, 0.4f, -0.55f), new(side * 0.27f, 0.4f, 1), 12, new(0, 0.13f), new(0.4f, 0.15f),
                    new(0.62f, 0.25f), new(1.1f, 0.25f));
            b.Plain(Glass).Cylinder(new(side * 0.27f, 0.4f, 0.53f), new(side * 0.27f, 0.4f, 0.57f), 0.2f, sides: 12);
            b.Plain(DarkSteel).Cylinder(new(side * 0.27f, 0.4f, -0.66f), new(side * 0.27f, 0.4f, -0.5f), 0.17f, sides: 12);
        }
        b.Plain(Gold).Cylinder(new(0, 0.42f, -0.3f), new(0, 0.42f, 0.1f), 0.09f, sides: 9);
    }

    public static void Dish(MeshBuilder b)
    {
        b.Plain(DarkSteel).Cylinder(default, new(0, 0.12f, 0), 0.34f, 0.26f, 12)
            .Cylinder(new(0, 0.1f, 0), new(0, 0.62f, 0), 0.08f, sides: 8);
        // The profile runs out to the rim at radius 0.6 and back along the inside, which gives the
        // bowl a thickness and an inner face.
        b.At(new(0, 0.74f, 0), Rotations.FromEuler(-32, 0, 0)).Plain(White)
            .Turned(
                new(0, 0, -0.06f), Vector3.UnitZ, 18, new(0, 0.1f), new(0.08f, 0.36f), new(0.26f, 0.6f), new(0.22f, 0.56f),
                new(0.1f, 0.34f), new(0.04f, 0.06f));
        // The rod and its red tip are drawn before Home, so they follow the axis of the tilted
        // bowl.
        b.Plain(Gold).Cylinder(new(0, 0, 0), new(0, 0, 0.42f), 0.03f, sides: 6).Plain(Red).Ball(new(0, 0, 0.46f), 0.08f).Home();
    }

    public static void Satellite(MeshBuilder b)
    {
        b.Plain(Gold).Box(new(0, 0.5f, 0), new(0.42f, 0.5f, 0.42f), 0.04f)
            .Plain(White).Cylinder(new(0, 0.5f, 0.2f), new(0, 0.5f, 0.34f), 0.06f, 0.24f, 14);
        foreach (var side in (float[])[-1, 1])
        {
            b.Plain(Steel).Box(new(side * 0.3f, 0.5f, 0), new(0.2f, 0.06f, 0.06f), 0);
            // Each panel is 0.28 wide, so centres at 0.55 and 0.87 leave a gap of 0.04 between the
            // two.
            foreach (var x in (float[])[0.55f, 0.87f])
                b.Plain(0x3E6FC4).Box(new(side * x, 0.5f, 0), new(0.28f, 0.5f, 0.04f), 0.01f);
        }
        b.Plain(Red).Cylinder(new(0, 0.74f, 0), new(0, 1, 0), 0.025f, sides: 6).Ball(new(0, 1.02f, 0), 0.05f);
    }

    public static void Shield(MeshBuilder b)
    {
        b.Plain(DarkSteel).Cylinder(default, new(0, 0.14f, 0), 0.52f, 0.44f, 14)
            .Plain(Steel).Cylinder(new(0, 0.14f, 0), new(0, 0.22f, 0), 0.36f, sides: 12);
        b.Plain(Gold).Cylinder(new(0, 0.2f, 0), new(0, 0.7f, 0), 0.1f, sides: 9);
        foreach (var height in (float[])[0.32f, 0.46f, 0.6f])
            b.Plain(Gold).Cylinder(new(0, height, 0), new(0, height + 0.07f, 0), 0.2f, sides: 12);
        // The ball's lower edge at 0.66 hides the end of the post at 0.7.
        b.Plain(Glass).Ball(new(0, 0.9f, 0), 0.24f);
    }

    /// <summary>
    /// Shared base of three mines. Callers build upwards from the lid, so a change to its height of
    /// 0.34 affects their parts too. It ends at home, with the colour set to dark steel.
    /// </summary>
    private static void Drum(MeshBuilder b, int colour)
    {
        b.Plain(colour).Turned(default, Vector3.UnitY, 16, new(0, 0.5f), new(0.05f, 0.58f), new(0.16f, 0.58f), new(0.3f, 0.36f));
        for (var i = 0; i < 8; i++)
            b.At(default, i * 45).Plain(Steel).Cylinder(new(0, 0.14f, 0.5f), new(0, 0.24f, 0.56f), 0.07f, sides: 7);
        b.Home().Plain(DarkSteel).Cylinder(new(0, 0.28f, 0), new(0, 0.34f, 0), 0.26f, sides: 12);
    }

    /// <summary>
    /// The rocket points to positive z, with the nose raised by 35 degrees. The given position is a
    /// point on the ground; the rocket turns about a point 0.5 above it.
    /// </summary>
    private static void Rocket(MeshBuilder b, Vector3 at)
    {
        b.At(at + new Vector3(0, 0.5f, 0), Rotations.FromEuler(-35, 0, 0)).Plain(White)
            .Cylinder(new(0, 0, -0.6f), new(0, 0, 0.4f), 0.15f, sides: 12)
                .Plain(Red).Turned(new(0, 0, 0.4f), Vector3.UnitZ, 12, new(0, 0.15f), new(0.2f, 0.1f), new(0.34f, 0));
        foreach (var turn in (float[])[0, 90, 180, 270])
        {
            // Row-vector matrices act from left to right: the fin rolls around the rocket's axis,
            // then tilts with the body, then moves into place. Angle and offset must match the
            // placement of the body above, or the fins come off.
            var fin = Matrix4x4.CreateFromQuaternion(
                Rotations.FromEuler(0, 0, turn)) * Matrix4x4.CreateFromQuaternion(Rotations.FromEuler(-35, 0, 0))
                * Matrix4x4.CreateTranslation(at + new Vector3(0, 0.5f, 0));
            // The fin starts 0.12 from the axis, inside the body's radius of 0.15, so no gap
            // shows.
            b.Placed(fin).Plain(Red).Box(new(0, 0.22f, -0.48f), new(0.04f, 0.2f, 0.26f), 0.01f);
        }
        b.Home();
    }
}
