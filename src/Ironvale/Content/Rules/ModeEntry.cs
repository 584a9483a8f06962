using Ironvale.Engine.Graphics;
using Ironvale.Match;

namespace Ironvale.Content.Rules;

/// <summary>
/// The settings of a game mode, as "Content/Rules/modes.json" has them. The mode's picture for menus is beside that file, and
/// its file name is the id. To make such a picture anew, run for example
/// <c>dotnet run --project tools/Gallery -- mode-free-for-all
/// src/Ironvale/Content/Rules/FreeForAll.png 1488 832</c> on a screen that is larger than the picture.
/// </summary>
/// <param name="Id">The id in the keys of its texts: "MultiPlayerMods.IDName", "…Abbreviation" and "…Description".</param>
/// <param name="Rules">The template of the mode's rules.</param>
/// <param name="Enabled">Whether players can choose the mode.</param>
/// <param name="BotBattlePlaces">How many tanks take part in a battle against bots, the player's included.</param>
public sealed record ModeEntry(string Id, string Rules, bool Enabled = true, int BotBattlePlaces = 8)
{
    private const string File = "Rules/modes.json";
    private const int PictureWidth = 1488;
    private const int PictureHeight = 832;

    /// <summary>Reads all modes. Matches refer to a mode by its index in this list.</summary>
    public static ModeList ReadAll() =>
        new([.. ContentFile.ReadList<ModeEntry>(File).Select(static entry => new ModeDetails
        {
            Id = entry.Id,
            enabled = entry.Enabled,
            botBattlePlaces = entry.BotBattlePlaces,
            texture = ReadPicture(entry.Id),
            rulesProcessor = GameTemplates.Require(File, entry.Id, entry.Rules),
        })]);

    private static Texture? ReadPicture(string id)
    {
        var picture = Path.Combine(ContentFile.Folder, "Rules", id + ".png");
        return System.IO.File.Exists(picture) ? Texture.FromFile(picture, PictureWidth, PictureHeight) : null;
    }
}
