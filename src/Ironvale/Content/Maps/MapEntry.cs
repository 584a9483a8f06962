using Ironvale.Engine.Graphics;
using Ironvale.Match;
using Ironvale.Profile;

namespace Ironvale.Content.Maps;

/// <summary>
/// A map as the files below "Content/Maps" describe it. The picture that menus show lies beside them and is named after the
/// scene;
/// <c>dotnet run --project tools/Gallery -- map-copper-gulch src/Ironvale/Content/Maps/CopperGulch.png 640 360</c> takes a new
/// one.
/// </summary>
/// <param name="Id">Names it in profiles, and its texts "SceneItemDetail.ID_Name" and "SceneItemDetail.ID_Description".</param>
/// <param name="Scene">The class of its scene.</param>
/// <param name="Enabled">Whether it is offered, unless the remote settings say otherwise.</param>
/// <param name="UnderDevelopment">Whether it is shown but can't be played yet.</param>
/// <param name="Music">The name of a clip; without one the usual music plays.</param>
/// <param name="BossMusic">For as long as a boss is near.</param>
/// <param name="Rules">The template of the map's own rules; for levels of the campaign.</param>
/// <param name="Rewards">For whoever reaches everything there.</param>
/// <param name="EnemyColour">
/// Of a level's hostile tanks, as RRGGBB. One of the two colours is blue or green, the other yellow or red, and their lightness
/// differs: so everyone can tell them apart.
/// </param>
/// <param name="PlayerColour">Of the player's own tank, as RRGGBB: it has to stand out from the ground.</param>
public sealed record MapEntry(
    string Id, string Scene, bool Enabled = true, bool UnderDevelopment = false, string Music = "", string BossMusic = "",
    string Rules = "", List<Reward>? Rewards = null, string PlayerColour = "2F8BFF", string EnemyColour = "B8432F")
{
    private const int PictureWidth = 640;
    private const int PictureHeight = 360;

    /// <summary>Reads a list of maps, and checks that everything it names exists.</summary>
    public static SceneScripObjectList Read(string file) =>
        new([.. ContentFile.ReadList<MapEntry>(file).Select(entry => entry.ToMap(file))]);

    private SceneItemDetail ToMap(string file)
    {
        var picture = Path.Combine(ContentFile.Folder, "Maps", Scene + ".png");
        if (Scene != GameConsts.K_RANDOM_SCENE && !Engine.Objects.Scenes.Exists(Scene))
            throw ContentFile.Fail(file, Id, $"there is no scene \"{Scene}\".");
        return new SceneItemDetail
        {
            itemId = Id,
            sceneName = Scene,
            texture = File.Exists(picture) ? Texture.FromFile(picture, PictureWidth, PictureHeight) : null,
            m_enabled = Enabled,
            underDevelopment = UnderDevelopment,
            levelMusic = GameSounds.Require(file, Id, Music),
            bosMusic = GameSounds.Require(file, Id, BossMusic),
            playerColour = ReadColour(file, PlayerColour),
            enemyColour = ReadColour(file, EnemyColour),
            rulesProcessor = GameTemplates.Require(file, Id, Rules),
            reward = Rewards ?? [],
        };
    }

    private Color ReadColour(string file, string text) => Color.TryParse("#" + text, out var colour)
        ? colour
        : throw ContentFile.Fail(file, Id, $"\"{text}\" is no colour such as 2F8BFF.");
}
