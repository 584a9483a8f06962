using Ironvale.Engine.Animation;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Items;

/// <summary>
/// Builds what all pick-ups have in common: a ring of light on the ground, and above it an object that floats and turns.
/// </summary>
internal static class ItemStand
{
    private const string Body = "Body";

    private static readonly Mesh Ring = BuildRing();
    private static readonly Material Light = new("item ring", Surface.Flat);

    private static readonly AnimationGraph Floating = new AnimationGraph("floating item")
        .State("Float", new Clip("float", 4, loops: true)
            .Move(Body, (0, new(0, 0.3f, 0)), (1, new(0, 0.45f, 0)), (2, new(0, 0.3f, 0)), (3, new(0, 0.45f, 0)))
            .Turn(Body, (0, Vector3.Zero), (4, new(0, 360, 0))));

    /// <param name="model">The object to which the ring and the floating object are added.</param>
    /// <param name="colour">The colour of the ring, which tells players the kind of the item.</param>
    /// <param name="build">Adds the item's own mesh to the floating object.</param>
    public static void Build(SceneObject model, Color colour, Action<SceneObject> build)
    {
        build(new SceneObject(Body, model));
        new SceneObject("Ring", model).Add(new MeshRenderer
        {
            Mesh = Ring,
            Material = Light,
            Paint = colour,
            CastsShadow = false,
        });
        model.Add(new Animator { Graph = Floating });
    }

    private static Mesh BuildRing()
    {
        const int sides = 24;
        var b = new MeshBuilder().Vary(0).Painted();
        for (var i = 0; i < sides; i++)
        {
            Vector3 Corner(int step, float radius) =>
                new(MathF.Sin(step * MathF.Tau / sides) * radius, 0.04f, MathF.Cos(step * MathF.Tau / sides) * radius);
            b.Facet(Corner(i, 1.11f), Corner(i, 1.25f), Corner(i + 1, 1.25f), Corner(i + 1, 1.11f));
        }
        return b.Build("item ring");
    }
}
