using System.ComponentModel.DataAnnotations;
using Ironvale.Engine.UI;
using Ironvale.Profile;

namespace Ironvale.Content.Catalogue;

/// <summary>
/// The settings of an achievement, as "Catalogue/achievements.json" has them. The translation key of its text is "achievement.",
/// followed by its id.
/// </summary>
/// <param name="Id">
/// The achievement's name in the game and in the online-games service, which isn't the game's own master server.
/// </param>
/// <param name="Deed">
/// What the player has to do. Without it the game can't award the achievement, and lists it only for players who have it already.
/// </param>
/// <param name="Icon">The name of its icon, one of <see cref="Icons"/>.</param>
/// <param name="Steps">How often the player has to do it.</param>
public sealed record AchievementEntry(
    [MinLength(1)] string Id, string Icon, Deed? Deed = null, [Range(1, 100_000)] int Steps = 1)
{
    private const string File = "Catalogue/achievements.json";

    private static readonly Color Colour = Color.FromRgb(0xB48A34);

    public static AchievementsDefinitionList ReadAll()
    {
        var english = ContentFile.Read<Dictionary<string, string>>("Texts/en.json");
        return new([.. ContentFile.ReadList<AchievementEntry>(File).Select(entry => new GameAchievementBase
        {
            ID = entry.Id,
            DefaultDescription = english.GetValueOrDefault($"achievement.{entry.Id}", entry.Id),
            TotalSteps = entry.Steps,
            Deed = entry.Deed,
            texture = IconTile.Make(
                Icons.Find(entry.Icon) ?? throw ContentFile.Fail(File, entry.Id, $"there is no icon {entry.Icon}."), Colour),
        })]);
    }
}
