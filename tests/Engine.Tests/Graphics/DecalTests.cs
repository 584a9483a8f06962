using Ironvale.Engine.Graphics;

namespace Ironvale.Engine.Tests.Graphics;

public class DecalTests : World
{
    private static readonly TextureAtlas Atlas = new("stickers", 64, ("star", _ => { }), ("flag", _ => { }));

    [Fact]
    public void A_decal_covers_what_faces_it_within_its_box_and_reads_from_left_to_right()
    {
        var tank = new SceneObject("tank");
        // The plates above and below the hull lie beyond the depth of the decal's box.
        var hull = new MeshBuilder().Box(new(0, 0.8f, 0), new(4, 0.4f, 4), 0)
            .Box(new(0, 0.2f, 0), new(4, 0.1f, 4), 0).Box(new(0, 1.7f, 0), new(4, 0.1f, 4), 0);
        tank.Add(new MeshRenderer { Mesh = hull.Build("hull") });
        // Decals don't cover transparent meshes, such as the smoke around the tank.
        new SceneObject("smoke", tank)
            .Add(new MeshRenderer { Mesh = hull.Build("smoke"), Material = new Material("smoke", Surface.Transparent) });
        var decal = new SceneObject("decal", tank)
        {
            LocalPosition = new(1, 1, 0),
            LocalRotation = Rotations.Look(-Vector3.UnitY, Vector3.UnitZ),
        }
            .Add(new Decal { Atlas = Atlas });
        Assert.False(decal.Select("unknown"));
        Assert.True(decal.Select("flag"));
        decal.BakeLate();
        Assert.False(decal.IsBaked);
        GameLoop.Step();

        var mesh = decal.Mesh!;
        var world = decal.Object.WorldMatrix;
        var region = Atlas.Find("flag")!.Value;
        var area = 0f;
        for (var i = 0; i < mesh.Positions.Length; i++)
        {
            var at = Vector3.Transform(mesh.Positions[i], world);
            Assert.InRange(at.Y, 1, 1.02f);
            // Seen from above, with the z axis pointing to the top of the view, the picture runs from left to right between x =
            // 0.5 and 1.5, and from top to bottom between z = 0.5 and -0.5.
            var share = (mesh.TextureCoordinates![i] - region.Position) / region.Size;
            Assert.True(Vector2.Distance(share, new Vector2(at.X - 0.5f, 0.5f - at.Z)) < 0.01f);
            if (i % 3 == 2)
                area += Vector3.Cross(
                    mesh.Positions[i - 1] - mesh.Positions[i - 2], mesh.Positions[i] - mesh.Positions[i - 2]).Length() / 2;
        }
        Assert.Equal(1, area, 0.001f);
        // With an alpha of 0 the decal keeps its own colours instead of the hull's paint.
        Assert.All(mesh.Colours, static colour => Assert.Equal(0, colour.A));
        GameLoop.Step();
        Assert.Same(mesh, decal.Mesh);
        decal.Bake();
        Assert.Equal(mesh.Positions.Length, decal.Mesh!.Positions.Length);
        Assert.Single(decal.Object.GetAll<MeshRenderer>());
    }
}
