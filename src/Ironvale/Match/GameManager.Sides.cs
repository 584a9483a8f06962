using Ironvale.Combat.Vehicles;
using Ironvale.Engine.Multiplayer;
using Ironvale.Match.Rules;

namespace Ironvale.Match;

/// <summary>
/// Who fights whom, and who else is there: two questions that all parts of a match ask here, alike on every peer.
/// </summary>
public sealed partial class GameManager
{
    /// <summary>The mode is one for several tanks that compete, whoever drives them.</summary>
    public static bool IsMultiPlayerMode => GameSettings.Instance is { isMultiplayer: true };

    /// <summary>
    /// Whether other people are in this match or may still come. Nobody waits for them, and nobody goes on without the player,
    /// where this device has the match to itself.
    /// </summary>
    public static bool CanOthersJoin => NetServer.HasLocalClient ? NetServer.Port != 0 : NetSession.IsActive;

    /// <summary>
    /// Whether two things of the match fight each other. Every sense, tree and gun asks this; layers only say whom a unit cares
    /// about. What belongs to a player is on the player's side. Whether they are alive is another matter.
    /// </summary>
    public static bool AreEnemies(SceneObject one, SceneObject other)
    {
        var first = FighterBehind(one);
        var second = FighterBehind(other);
        return first != second
            && (Instance?.rulesProcessor?.AreEnemies(first, second) ?? RulesProcessor.AreEnemiesByNature(first, second));
    }

    /// <summary>The same for a tank of that colour that isn't there yet.</summary>
    private bool WillBeEnemies(Color colour, SceneObject other) =>
        FindTankByInstance(FighterBehind(other))?.m_PlayerIdentity is not { } player
        || rulesProcessor?.AreOneSide(colour, player.m_Color) != true;

    private static SceneObject FighterBehind(SceneObject thing) => thing.Get<IOwner>()?.owner.Alive() ?? thing;
}
