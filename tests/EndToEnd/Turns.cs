namespace Ironvale.EndToEnd;

/// <summary>
/// Classes of tests run side by side, since most of them wait for processes that they have started. The collections named here
/// hold classes that would get in each other's way.
/// </summary>
[CollectionDefinition(Alone, DisableParallelization = true)]
public static class Turns
{
    /// <summary>The test plays along: its own process is one peer, with clocks and managers that exist once.</summary>
    public const string AsPeer = "As a peer";

    /// <summary>A window that is drawn without a graphics card needs several processors.</summary>
    public const string WithWindow = "With a window";

    /// <summary>
    /// It keeps all processors busy, so its turn comes when all others are done: they play in real time, where whoever is too
    /// slow is given up sooner or later.
    /// </summary>
    public const string Alone = "Alone";
}
