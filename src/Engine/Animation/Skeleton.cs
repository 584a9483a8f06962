namespace Ironvale.Engine.Animation;

/// <summary>Where a kind of figure has which bone, as paths below the animated object. Built once and shared.</summary>
public sealed class Skeleton(IReadOnlyDictionary<BoneRole, string> paths)
{
    /// <summary>Null for a bone that the figure doesn't have.</summary>
    public string? PathOf(BoneRole role) => paths.GetValueOrDefault(role);
}
