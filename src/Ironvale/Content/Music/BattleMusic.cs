using Ironvale.Engine.Audio;

namespace Ironvale.Content.Music;

/// <summary>
/// The music of battles: drums, a fast bass, and sometimes horns. Each tune is a chain of sections of eight bars.
/// </summary>
public static class BattleMusic
{
    /// <summary>A section in which an instrument is silent.</summary>
    internal const string Rest = "-:32";

    /// <summary>The roll of the snare drum that leads into the next section.</summary>
    internal const string Roll = "C4:0.25 C4 C4 C4 C4 C4 C4 C4 C4:0.5 C4 C4 C4";

    /// <summary>A heavy and steady tune.</summary>
    public static readonly AudioClip March = new("battle march", MarchTune.Length, MarchTune.Play);

    /// <summary>A light and fast tune.</summary>
    public static readonly AudioClip Chase = new("battle chase", ChaseTune.Length, ChaseTune.Play);

    /// <summary>A dark and urgent tune.</summary>
    public static readonly AudioClip Duel = new("battle duel", DuelTune.Length, DuelTune.Play);

    /// <summary>Joins the sections that an instrument plays one after the other.</summary>
    internal static string Line(params string[] sections) => string.Join(' ', sections);
}
