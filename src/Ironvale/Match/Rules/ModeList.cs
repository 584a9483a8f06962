using Ironvale.Profile;

namespace Ironvale.Match;

/// <summary>The modes of multiplayer matches. A match names its mode by the index in this list.</summary>
public sealed class ModeList(List<ModeDetails> items)
{
    public List<ModeDetails> modes { get; } = items;

    public int Count => modes.Count;

    public ModeDetails this[int index] => modes[index];

    /// <summary>Returns the index of the mode, or -1 if there is none with that id.</summary>
    public int GetIndexModesByID(string id) => modes.FindIndex(mode => mode.Id == id);

    /// <summary>
    /// Returns the index of the mode that the player chose last. If there is none, or if it is no longer offered, returns that of
    /// free for all.
    /// </summary>
    public int GetIndexOfLastChoice() =>
        modes.FindIndex(static mode => mode.enabled && mode.Id == kvPlayerPrefs.Mode) is >= 0 and var last
            ? last
            : GetIndexModesByID("FreeForAll");
}
