/*
 * Builds a flat square field of solid blocks and supplies its bounds and start places.
 * BuildScenery lays the ground, then borders and inner walls through AddBlock, which gives each
 * block a collider and a mesh of equal size. Size sets bounds, ground and borders together, but
 * the start circle and the walls keep fixed distances.
 */
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;

namespace Ironvale.Content.Maps;

/// <summary>A small field with some walls, for trying out tanks and rules.</summary>
public class ProvingGround : BattleMap
{
    private const float Size = 64;

    public override Rect Bounds => new(-Size / 2, -Size / 2, Size, Size);

    protected override IReadOnlyList<(Vector3 At, float Heading)> SpawnPlaces { get; } =
        [.. Enumerable.Range(0, 16).Select(static i =>
        {
            // Around the edge, facing the middle.
            var heading = i * 360f / 16;
            // With i = 4, a turn of 90 degrees takes (0, 0, -26) to (-26, 0, 0), heading along +X.
            return (Vector3.Transform(-Vector3.UnitZ * 26, Rotations.FromEuler(0, heading, 0)), heading);
        })];

    public override IEnumerable<float> BuildScenery()
    {
        // Centred at -1 and 2 high, so its top lies at height 0.
        AddBlock("Field", new Vector3(0, -1, 0), new Vector3(Size, 2, Size), GameLayers.Ground, 0x8C9A5B);
        for (var side = 0; side < 4; side++)
        {
            var turned = Rotations.FromEuler(0, side * 90, 0);
            // AddBlock turns a block only about its own centre, so the position is turned here.
            AddBlock(
                "Border", Vector3.Transform(new Vector3(0, 1.5f, Size / 2), turned), new Vector3(Size, 3, 1),
                Layers.Number("Environment"), 0x6F7C8F, turned);
            AddBlock(
                "Wall", Vector3.Transform(new Vector3(6, 1.5f, 9), turned), new Vector3(8, 3, 1.5f),
                Layers.Number("Environment"), 0xB98A5A, turned);
        }
        yield return 1;
    }

    private static void AddBlock(string name, Vector3 at, Vector3 size, int layer, int colour, Quaternion? turned = null)
    {
        var block = new SceneObject(name) { Layer = layer };
        block.SetPose(at, turned ?? Quaternion.Identity);
        block.Add(new BoxCollider { Size = size });
        block.Add(new MeshRenderer
        {
            Mesh = new MeshBuilder().Plain(colour).Box(Vector3.Zero, size).Build(name),
            Material = layer == GameLayers.Ground ? Material.Ground : Material.Plain,
        });
    }
}
