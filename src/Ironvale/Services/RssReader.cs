namespace Ironvale.Services;

/// <summary>The news.</summary>
public static partial class RssReader
{
    public sealed record Item
    {
        /// <summary>Tells news apart, whatever is changed in them.</summary>
        public string guid { get; init; } = "";

        public string title { get; init; } = "";
    }

    public sealed record Channel
    {
        public List<Item> items { get; init; } = [];
    }
}
