using Ironvale.Engine.Graphics;
using Ironvale.Match;
using Ironvale.Profile;

namespace Ironvale.Content.Maps;

/// <summary>
/// The settings of a map, as the files in "Content/Maps" have them. The picture for menus is beside them and has the name of the
/// scene. To take a new picture, run <c>dotnet run --project tools/Gallery -- map-copper-gulch
/// src/Ironvale/Content/Maps/CopperGulch.png 640 360</c>. For the level First Light, write "picture-first-light" instead of
/// "map-copper-gulch". The picture of a level shows a moment of its fight, which a class in "tools/Gallery/Exhibits/Maps" stages,
/// here PictureFirstLight. A new level needs such a class.
/// </summary>
/// <param name="Id">
/// The map's name in profiles, and in the keys of its texts: "SceneItemDetail.ID_Name", "SceneItemDetail.ID_Description" and, for
/// a level, "SceneItemDetail.ID_Goal".
/// </param>
/// <param name="Scene">The name of the scene's class.</param>
/// <param name="Enabled">Whether players can choose the map. Settings that the game downloads can overrule this.</param>
/// <param name="UnderDevelopment">Whether the map is shown but can't be played yet.</param>
/// <param name="Open">Whether the map has wide open land. Players of the first rank fight there.</param>
/// <param name="Music">The name of the map's own music. Without one, the music that other maps share plays.</param>
/// <param name="BossMusic">
/// The name of the music that plays during a stage, a part of a level, whose goal is to destroy a boss.
/// </param>
/// <param name="Rules">The template of the map's own rules, for levels of the campaign.</param>
/// <param name="Land">The id of the map on whose ground a level of the campaign plays.</param>
/// <param name="Rewards">The rewards for reaching all goals of the map.</param>
/// <param name="EnemyColour">
/// The colour of a level's hostile tanks, as RRGGBB. It should be a red, orange or yellow, because the player is usually blue,
/// and colour-blind players must be able to tell them apart.
/// </param>
public sealed record MapEntry(
    string Id, string Scene, bool Enabled = true, bool UnderDevelopment = false, bool Open = false, string Music = "", string BossMusic = "",
    string Rules = "", string Land = "", List<Reward>? Rewards = null, string EnemyColour = "B8432F")
{
    private const int PictureWidth = 640;
    private const int PictureHeight = 360;

    /// <summary>Reads a list of maps, and checks that their scenes, music and rules exist.</summary>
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
            landId = Land,
            texture = File.Exists(picture) ? Texture.FromFile(picture, PictureWidth, PictureHeight) : null,
            m_enabled = Enabled,
            underDevelopment = UnderDevelopment,
            isOpen = Open,
            levelMusic = GameSounds.Require(file, Id, Music),
            bosMusic = GameSounds.Require(file, Id, BossMusic),
            enemyColour = ReadColour(file, EnemyColour),
            rulesProcessor = GameTemplates.Require(file, Id, Rules),
            reward = Rewards ?? [],
        };
    }

    private Color ReadColour(string file, string text) => Color.TryParse("#" + text, out var colour)
        ? colour
        : throw ContentFile.Fail(file, Id, $"\"{text}\" is no colour such as 2F8BFF.");
}
