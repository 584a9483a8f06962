using Ironvale.Engine.Audio;

namespace Ironvale.Content.Music;

/// <summary>
/// Music that drives a battle on and leaves room for its guns: drums, a restless bass, and now and then the horns. Each tune is
/// a chain of sections of eight bars, long enough that hardly a match hears one of them three times.
/// </summary>
public static class BattleMusic
{
    /// <summary>A section in which an instrument is silent.</summary>
    internal const string Rest = "-:32";

    /// <summary>The snare leads from one section into the next.</summary>
    internal const string Roll = "C4:0.25 C4 C4 C4 C4 C4 C4 C4 C4:0.5 C4 C4 C4";

    /// <summary>Heavy and steady.</summary>
    public static readonly AudioClip March = new("battle march", MarchTune.Length, MarchTune.Play);

    /// <summary>Light and fast.</summary>
    public static readonly AudioClip Chase = new("battle chase", ChaseTune.Length, ChaseTune.Play);

    /// <summary>Dark and pressing, against somebody who is as strong as the player.</summary>
    public static readonly AudioClip Duel = new("battle duel", DuelTune.Length, DuelTune.Play);

    /// <summary>What an instrument plays in one section after the other.</summary>
    internal static string Line(params string[] sections) => string.Join(' ', sections);
}
