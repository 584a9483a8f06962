namespace Ironvale.UI.Framework;

/// <summary>What a short message is about. This decides when it comes and when it is outdated.</summary>
public enum ToastMatter
{
    /// <summary>Something that the player can read at any time. It waits until the match is over.</summary>
    Anything,

    /// <summary>The present match. The message is removed when the player leaves the match.</summary>
    Match,

    /// <summary>
    /// The reason why the last match ended. The message comes before all others, and is removed when the player goes on to
    /// another game.
    /// </summary>
    EndOfMatch,

    /// <summary>An answer to what the player has just done. It comes at once, before all others, or never.</summary>
    Answer,
}
