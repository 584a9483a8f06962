using Ironvale.Engine.Graphics;
using Ironvale.Match;

namespace Ironvale.Content.Rules;

/// <summary>
/// A mode as "Content/Rules/modes.json" describes it. The picture that menus show lies beside it and is named after the id;
/// <c>dotnet run --project tools/Gallery -- mode-free-for-all src/Ironvale/Content/Rules/FreeForAll.png 1488 832</c> takes a new
/// one on a screen that is larger.
/// </summary>
/// <param name="Id">Names its texts "MultiPlayerMods.IDName", "…Abbreviation" and "…Description".</param>
/// <param name="Rules">The template of its rules.</param>
/// <param name="Enabled">Whether it is offered.</param>
public sealed record ModeEntry(string Id, string Rules, bool Enabled = true)
{
    private const string File = "Rules/modes.json";
    private const int PictureWidth = 1488;
    private const int PictureHeight = 832;

    /// <summary>Reads all modes, in the order by whose numbers matches name theirs.</summary>
    public static ModeList ReadAll() =>
        new([.. ContentFile.ReadList<ModeEntry>(File).Select(static entry => new ModeDetails
        {
            Id = entry.Id,
            enabled = entry.Enabled,
            texture = ReadPicture(entry.Id),
            rulesProcessor = GameTemplates.Require(File, entry.Id, entry.Rules),
        })]);

    private static Texture? ReadPicture(string id)
    {
        var picture = Path.Combine(ContentFile.Folder, "Rules", id + ".png");
        return System.IO.File.Exists(picture) ? Texture.FromFile(picture, PictureWidth, PictureHeight) : null;
    }
}
