namespace Ironvale.Engine.Animation;

/// <summary>
/// Maps bone roles to the bones of one kind of figure, as paths below the animated object. It is built once and shared.
/// </summary>
public sealed class Skeleton(IReadOnlyDictionary<BoneRole, string> paths)
{
    /// <summary>The bone's path, or null when the figure has no such bone.</summary>
    public string? PathOf(BoneRole role) => paths.GetValueOrDefault(role);
}
