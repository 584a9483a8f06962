namespace Ironvale.Gallery.Exhibits.Diorama;

/// <summary>A small, simple tank. Each copy can have its own colour.</summary>
internal static class ToyTank
{
    public static readonly Vector3 Muzzle = new(0, 0.28f, 2.12f);

    private static readonly Mesh Hull = BuildHull();
    private static readonly Mesh Turret = BuildTurret();

    /// <summary>
    /// Places a tank on the ground. Its heading, and the turret's turn relative to the hull, are in degrees. The turret is the
    /// child "Turret", which can be turned separately.
    /// </summary>
    public static SceneObject Place(HeightField land, float x, float z, float turn, float turretTurn, Color paint)
    {
        var tank = new SceneObject("Tank");
        var up = land.NormalAt(x, z);
        tank.SetPose(land.On(x, z), Rotations.FromTo(Vector3.UnitY, up) * Rotations.FromEuler(0, turn, 0));
        tank.Add(new MeshRenderer { Mesh = Hull, Paint = paint });
        var turret = new SceneObject("Turret", tank) { LocalPosition = new(0, 0.86f, -0.12f) };
        turret.LocalRotation = Rotations.FromEuler(0, turretTurn, 0);
        turret.Add(new MeshRenderer { Mesh = Turret, Paint = paint });
        return tank;
    }

    private static Mesh BuildHull()
    {
        var b = new MeshBuilder();
        // The body from the side, from the rear plate over the deck to the nose.
        b.Painted().Extrude(
            default, 1.12f, 0.05f, new(-1.2f, 0.3f), new(-1.3f, 0.72f), new(-1.1f, 0.88f), new(0.55f, 0.88f),
            new(1.3f, 0.58f), new(1.15f, 0.28f));
        b.BothSides(side =>
        {
            side.Painted().Extrude(
                new(0.78f, 0, 0), 0.5f, 0.03f, new(-1.34f, 0.68f), new(-1.28f, 0.78f), new(0.9f, 0.78f), new(1.36f, 0.6f),
                new(1.32f, 0.54f), new(0.9f, 0.7f));
            side.Plain(0x3A3B3D).Extrude(
                new(0.8f, 0, 0), 0.4f, 0.05f, new(-1.0f, 0), new(-1.38f, 0.3f), new(-1.3f, 0.58f), new(-1.1f, 0.68f),
                new(1.1f, 0.66f), new(1.36f, 0.52f), new(1.38f, 0.32f), new(1.0f, 0));
            for (var i = 0; i < 5; i++)
            {
                var hub = new Vector3(0.98f, 0.24f, -0.88f + i * 0.44f);
                side.Plain(0x6E7073).Cylinder(hub, hub + new Vector3(0.07f, 0, 0), 0.2f, sides: 10, bevel: 0.025f);
                side.Plain(0x4C4E50).Cylinder(hub + new Vector3(0.05f, 0, 0), hub + new Vector3(0.1f, 0, 0), 0.07f, sides: 6);
            }
            side.Plain(0x55575A).Cylinder(new(0.98f, 0.42f, 1.14f), new(1.05f, 0.42f, 1.14f), 0.17f, sides: 8, bevel: 0.02f);
            side.Cylinder(new(0.98f, 0.42f, -1.14f), new(1.05f, 0.42f, -1.14f), 0.17f, sides: 8, bevel: 0.02f);
            side.Plain(0xF3E6BE).Cylinder(new(0.72f, 0.72f, 1.12f), new(0.72f, 0.72f, 1.22f), 0.07f, sides: 8);
            side.Plain(0x2E2F31).Cylinder(new(0.36f, 0.66f, -1.24f), new(0.36f, 0.7f, -1.46f), 0.07f, sides: 6);
        });
        // The engine grille, a rolled tarpaulin, a tool and a hatch.
        for (var i = 0; i < 4; i++)
            b.Plain(0x38393B).Box(new(0, 0.9f, -1.02f + i * 0.12f), new(0.7f, 0.04f, 0.05f), 0.01f);
        b.Plain(0xA98B5A).Cylinder(new(-0.42f, 0.86f, -1.2f), new(0.42f, 0.86f, -1.2f), 0.11f, sides: 8, bevel: 0.03f);
        b.Plain(0x8A6A45).Box(new(-0.82f, 0.82f, 0.1f), new(0.05f, 0.04f, 0.8f), 0.01f);
        b.Painted(0xDDDDDD).Box(new(0.25f, 0.88f, 0.48f), new(0.34f, 0.06f, 0.3f), 0.02f);
        return b.Build("hull");
    }

    private static Mesh BuildTurret()
    {
        var b = new MeshBuilder();
        b.Plain(0x3A3B3D).Cylinder(new(0, -0.04f, 0), new(0, 0.05f, 0), 0.46f, sides: 12);
        b.Painted().Block(new(0, 0.03f, -0.05f), new(0.98f, 1.2f), new(0.66f, 0.78f), 0.42f, 0.06f, new(0, -0.06f));
        b.Painted().Block(new(0, 0.08f, -0.72f), new(0.7f, 0.34f), new(0.6f, 0.26f), 0.26f, 0.04f);
        b.Painted(0xE8E8E8).Box(new(0, 0.26f, 0.52f), new(0.42f, 0.3f, 0.26f), 0.06f);
        b.Plain(0x77797C).Turned(
            new(0, 0.28f, 0.6f), new(0, 0.28f, 2), 8, new(0, 0.1f), new(0.5f, 0.085f), new(0.52f, 0.065f), new(1.2f, 0.06f),
            new(1.22f, 0.1f), new(1.5f, 0.1f), new(1.52f, 0.05f));
        b.Painted(0xF4F4F4).Cylinder(new(0.14f, 0.44f, -0.16f), new(0.14f, 0.56f, -0.16f), 0.2f, 0.17f, 8, 0.02f);
        b.Plain(0x2E2F31).Cylinder(new(0.14f, 0.55f, -0.16f), new(0.14f, 0.58f, -0.16f), 0.12f, sides: 8);
        b.Plain(0x55575A).Cylinder(new(0.14f, 0.62f, -0.05f), new(0.14f, 0.62f, 0.32f), 0.025f, sides: 5);
        b.Box(new(0.14f, 0.62f, -0.08f), new(0.08f, 0.09f, 0.18f), 0.02f);
        b.Plain(0x2A2A2A).Cylinder(new(-0.3f, 0.42f, -0.5f), new(-0.34f, 1.5f, -0.62f), 0.016f, 0.008f, 4);
        return b.Build("turret");
    }
}
