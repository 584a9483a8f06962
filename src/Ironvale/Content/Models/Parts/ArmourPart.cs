using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Models;

/// <summary>A part of a vehicle that shows hits.</summary>
public sealed class ArmourPart(string name, VehicleParts.Shape shape)
{
    private Mesh? torn;

    public Mesh Whole { get; } = Build(name, shape, isWhole: true);

    /// <summary>Made when somebody is first hit that badly.</summary>
    public Mesh Torn => torn ??= Build(name + " torn", shape, isWhole: false);

    private static Mesh Build(string name, VehicleParts.Shape shape, bool isWhole)
    {
        var builder = new MeshBuilder();
        shape(builder, isWhole);
        return builder.Build(name);
    }
}
