/*
 * Defines the templates that put the rules of a multiplayer mode on an object; a template's name
 * is that of its rules class, through nameof, so renaming a class changes the name too.
 */
using Ironvale.Match.Rules;

namespace Ironvale.Content.Rules;

/// <summary>The templates of the rules of multiplayer modes.</summary>
public static class ModeRules
{
    public static readonly Template FreeForAll = new(nameof(FreeForAll), static rules => rules.Add<FreeForAll>());

    public static readonly Template LastManStanding = new(nameof(LastManStanding), static rules => rules.Add<LastManStanding>());

    /// <summary>
    /// The rules need their teams as well, and a new array is made each time the template is built,
    /// so matches do not share Team objects.
    /// </summary>
    public static readonly Template TeamDeathmatch = new(nameof(TeamDeathmatch), static rules =>
        rules.Add<TeamDeathmatch>().teams =
        [
            new Team("Blue", Color.FromRgb(0x4E8AD0)),
            new Team("Red", Color.FromRgb(0xDE5B44)),
        ]);
}
