using Ironvale.Match;

namespace Ironvale.Content.Rules;

/// <summary>A mode as "Content/Rules/modes.json" describes it.</summary>
/// <param name="Id">Names its texts "MultiPlayerMods.IDName", "…Abbreviation" and "…Description".</param>
/// <param name="Rules">The template of its rules.</param>
/// <param name="Enabled">Whether it is offered.</param>
public sealed record ModeEntry(string Id, string Rules, bool Enabled = true)
{
    private const string File = "Rules/modes.json";

    /// <summary>Reads all modes, in the order by whose numbers matches name theirs.</summary>
    public static ModeList ReadAll() =>
        new([.. ContentFile.ReadList<ModeEntry>(File).Select(static entry => new ModeDetails
        {
            Id = entry.Id,
            enabled = entry.Enabled,
            rulesProcessor = GameTemplates.Require(File, entry.Id, entry.Rules),
        })]);
}
