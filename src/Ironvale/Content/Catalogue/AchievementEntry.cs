using System.ComponentModel.DataAnnotations;
using Ironvale.Engine.UI;
using Ironvale.Profile;

namespace Ironvale.Content.Catalogue;

/// <summary>An achievement as "Catalogue/achievements.json" describes it; its text is "achievement.ID".</summary>
/// <param name="Id">What the game and the online-games service call it.</param>
/// <param name="Icon">One of <see cref="Icons"/>.</param>
/// <param name="Steps">How often it must be done.</param>
/// <param name="IsOffered">Whether anything in the game awards it; the online-games service may know it all the same.</param>
public sealed record AchievementEntry(
    [MinLength(1)] string Id, string Icon, [Range(1, 100_000)] int Steps = 1, bool IsOffered = true)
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
            IsOffered = entry.IsOffered,
            texture = IconTile.Make(
                Icons.Find(entry.Icon) ?? throw ContentFile.Fail(File, entry.Id, $"there is no icon {entry.Icon}."), Colour),
        })]);
    }
}
