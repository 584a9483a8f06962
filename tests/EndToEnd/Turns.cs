namespace Ironvale.EndToEnd;

/// <summary>
/// Classes of tests run side by side, since most of them wait for processes that they have started. The collections named here
/// hold classes that would disturb each other.
/// </summary>
[CollectionDefinition(Alone, DisableParallelization = true)]
public static class Turns
{
    /// <summary>
    /// For tests whose own process acts as a client or server, and so uses clocks and managers that exist once in a process.
    /// </summary>
    public const string AsPeer = "As a peer";

    /// <summary>For tests with a window. Drawing it without a graphics card needs several processors.</summary>
    public const string WithWindow = "With a window";

    /// <summary>
    /// For tests that keep all processors busy. They run after all others, some of which play in real time and would fail on a
    /// slow machine.
    /// </summary>
    public const string Alone = "Alone";
}
