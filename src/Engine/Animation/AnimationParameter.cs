namespace Ironvale.Engine.Animation;

/// <summary>A parameter's index in the value lists of all animators. It saves looking up the name in every frame.</summary>
internal sealed class AnimationParameter(int index)
{
    private static readonly Dictionary<string, AnimationParameter> Known = [];

    public int Index { get; } = index;

    /// <summary>
    /// The parameter's bit in the masks that tell which parameters have changed. Parameters beyond the 64th share bits,
    /// which only causes conditions to be evaluated more often than needed.
    /// </summary>
    public ulong Bit => 1UL << (Index & 63);

    public static int Count => Known.Count;

    public static AnimationParameter Of(string name)
    {
        if (!Known.TryGetValue(name, out var parameter))
            Known[name] = parameter = new AnimationParameter(Known.Count);
        return parameter;
    }
}
