using Ironvale.Content.Maps.LanternBay;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Panels.Campaign;

/// <summary>A boat that lies beside the island with the levels of the campaign.</summary>
internal static class IslandBoat
{
    private const float Scale = 0.33f;
    private const float Heading = 72;

    // How many metres the keel lies below the water.
    private const float Draught = 0.17f;

    private static readonly Vector3 Place = new(-3.2f, -0.3f, -10);

    public static Mesh Build() => new MeshBuilder()
        .At(Place - new Vector3(0, Draught, 0), Heading, Scale).Add(Landmarks.Cutter.Looks[0]).Build("boat");

    /// <summary>Adds three layers of water around the boat, which hide the lower part of its hull.</summary>
    public static void AddWater(MeshBuilder b)
    {
        b.At(Place, Heading);
        AddPool(0x2C5674, 0, 0.9f, 1.9f);
        AddPool(0x33678A, 0.01f, 0.7f, 1.6f);
        AddPool(0xC4E6EE, 0.02f, 0.48f, 1.36f);
        b.Home();

        // Each layer of the water is narrower at the bow, and reaches farther behind the boat.
        void AddPool(int colour, float height, float width, float length)
        {
            const int sides = 20;
            var edge = new Vector3[sides];
            for (var i = 0; i < sides; i++)
            {
                var (sine, cosine) = MathF.SinCos(i * MathF.Tau / sides);
                edge[i] = new Vector3(sine * width * (1 - 0.25f * cosine), height, cosine * length - (cosine < 0 ? 0.3f : 0));
            }
            b.Plain(colour).Facet(edge);
        }
    }
}
