namespace Ironvale.Engine.Animation;

/// <summary>A parameter's place in the lists of all animators, so that its name is looked up only where others name it.</summary>
internal sealed class AnimationParameter(int index)
{
    private static readonly Dictionary<string, AnimationParameter> Known = [];

    public int Index { get; } = index;

    /// <summary>One bit of 64, by which changes are told. Should there be more parameters, some share one.</summary>
    public ulong Bit => 1UL << (Index & 63);

    public static int Count => Known.Count;

    public static AnimationParameter Of(string name)
    {
        if (!Known.TryGetValue(name, out var parameter))
            Known[name] = parameter = new AnimationParameter(Known.Count);
        return parameter;
    }
}
