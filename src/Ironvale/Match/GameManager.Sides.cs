using Ironvale.Combat.Vehicles;
using Ironvale.Engine.Multiplayer;
using Ironvale.Match.Rules;

namespace Ironvale.Match;

/// <summary>
/// Answers which units are enemies, in which colours this device shows the sides, and whether other players can join. About
/// enemies, the server and all clients get the same answers.
/// </summary>
public sealed partial class GameManager
{
    /// <summary>Whether the mode is one for several competing tanks, driven by players or bots.</summary>
    public static bool IsMultiPlayerMode => GameSettings.Instance is { isMultiplayer: true };

    /// <summary>
    /// Whether other players are in this match or may still join. It is false for a match that runs on this device alone.
    /// </summary>
    public static bool CanOthersJoin => NetServer.HasLocalClient ? NetServer.Port != 0 : NetSession.IsActive;

    /// <summary>Whether two objects of the match are enemies and may fight now.</summary>
    public static bool AreEnemies(SceneObject one, SceneObject other) => AreOpponents(one, other)
        && Instance?.rulesProcessor?.HaveTruce(FighterBehind(one), FighterBehind(other)) != true;

    /// <summary>
    /// Whether two objects of the match are on different sides, even during a truce. The colours of the tanks' outlines and of
    /// the arrows that point to tanks depend on it. An object that has an owner, such as a mine, is on the owner's side. It
    /// doesn't matter whether the objects are alive.
    /// </summary>
    public static bool AreOpponents(SceneObject one, SceneObject other)
    {
        var first = FighterBehind(one);
        var second = FighterBehind(other);
        return first != second
            && (Instance?.rulesProcessor?.AreOpponents(first, second) ?? RulesProcessor.AreOpponentsByNature(first, second));
    }

    /// <summary>
    /// Returns the side whose name and colour this device shows for the given one, or null if no side has that colour. The
    /// device's own player always appears on the blue side, so two sides may look swapped.
    /// </summary>
    public static Team? FindSideAsSeen(Color side) =>
        Instance?.rulesProcessor?.FindSideAsSeen(side, OwnTank?.m_PlayerIdentity?.m_Color.Value ?? default);

    /// <summary>Returns the colour in which this device shows the colour of a tank or side.</summary>
    public static Color ColourAsSeen(Color colour) => FindSideAsSeen(colour)?.TeamColor ?? colour;

    /// <summary>Whether a future tank of that colour will be an enemy of the object.</summary>
    private bool WillBeEnemies(Color colour, SceneObject other) =>
        FindTankByInstance(FighterBehind(other))?.m_PlayerIdentity is not { } player
        || rulesProcessor?.AreOneSide(colour, player.m_Color) != true;

    private static SceneObject FighterBehind(SceneObject thing) => thing.Get<IOwner>()?.owner.Alive() ?? thing;
}
