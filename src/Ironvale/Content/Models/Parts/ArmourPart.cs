using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Models;

/// <summary>The two meshes of a part of a vehicle or a placed weapon: whole, and badly hit.</summary>
public sealed class ArmourPart(string name, VehicleParts.Shape shape)
{
    private Mesh? torn;

    public Mesh Whole { get; } = Build(name, shape, isWhole: true);

    /// <summary>The mesh of the badly hit part, built when it is first needed.</summary>
    public Mesh Torn => torn ??= Build(name + " torn", shape, isWhole: false);

    private static Mesh Build(string name, VehicleParts.Shape shape, bool isWhole)
    {
        var builder = new MeshBuilder();
        shape(builder, isWhole);
        return builder.Build(name);
    }
}
