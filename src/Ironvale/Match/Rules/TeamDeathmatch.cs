using Ironvale.Combat.Weapons;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;

namespace Ironvale.Match.Rules;

/// <summary>Two or more sides fight each other. The first with twenty kills wins.</summary>
public sealed class TeamDeathmatch : NetWorkRulesProcessor
{
    private Team? winningTeam;

    public int killLimit { get; set; } = 20;

    /// <summary>
    /// The sides, each with a colour of its own. All players see their own side with the name and colour of the first one.
    /// </summary>
    public List<Team> teams { get; set; } = [];

    public override Color[] Sides => [.. teams.Select(static team => team.TeamColor)];

    public override int ScoreTarget => killLimit;

    public override string? WinnerId => winningTeam?.TeamName;

    public override string sufiLeaderboard => "Geral.Victorys";

    /// <summary>
    /// Returns the colour of the smallest side, which a new tank joins. Of equal sides, it is the one that looks most like the
    /// wanted colour.
    /// </summary>
    public override Color ChooseColor(Color wanted, TankManager? inPlaceOf) => teams.Count == 0
        ? wanted
        : teams.OrderBy(team => SizeOf(team) - (inPlaceOf is not null && ColorOf(inPlaceOf) == team.TeamColor ? 1 : 0))
            .ThenBy(team => PlayerPalette.Difference(team.TeamColor, wanted)).First().TeamColor;

    /// <summary>
    /// Returns the chosen side unless it is full. Each side may have only its share of the places; otherwise too few would remain
    /// for bots to make the sides equal.
    /// </summary>
    public override Color? FindSide(Color wanted) =>
        Find(wanted) is { } team && SizeOf(team) * teams.Count < GameSettings.Instance?.currentMatchGame.MaxSize
            ? team.TeamColor
            : null;

    public override Team? FindSideAsSeen(Color side, Color own)
    {
        var seen = Find(side);
        return Find(own) is not { } ownTeam || seen is null ? seen
            : seen == ownTeam ? teams[0]
            : seen == teams[0] ? ownTeam
            : seen;
    }

    /// <summary>Returns a bot of the side that the player wants, or else any bot.</summary>
    public override TankManager? FindBotToReplace(string player, Color wanted) =>
        GameManager.Bots.FirstOrDefault(bot => Find(wanted)?.TeamColor == ColorOf(bot)) ?? base.FindBotToReplace(player, wanted);

    public override bool AreOpponents(SceneObject one, SceneObject other) =>
        one.Get<PlayerIdentity>() is { } first && other.Get<PlayerIdentity>() is { } second
            ? !AreOneSide(first.m_Color, second.m_Color)
            : base.AreOpponents(one, other);

    public override bool AreOneSide(Color one, Color other) => one == other;

    public override string GetRoundMessage() => "TEAM DEATHMATCH\n\nFIGHT!!!";

    public override string GetGameEndText() => GameEndText(winningTeam?.ColoredName);

    public override bool IsEndOfRound() => MatchOver;

    public override void TankDies(TankManager tank, TankManager? byTank)
    {
        base.TankDies(tank, byTank);
        tank.CountLoss();
        if (byTank is not null && ColorOf(byTank) != ColorOf(tank))
            byTank.CountKill();
        if (m_gameManager is { isServer: true } match)
            match.RespawnTank(tank, enableTank: true, m_RespawnTime);
    }

    public override void HandleKillerScore(TankManager? killer, TankManager killed, Weapon weapon)
    {
        base.HandleKillerScore(killer, killed, weapon);
        if (killer is null)
            return;
        if (ColorOf(killer) == ColorOf(killed))
        {
            killer.DecrementScore();
            return;
        }
        killer.IncrementScore();
        IncrementTeamScore(ColorOf(killer));
    }

    /// <summary>
    /// A bot can take the place of a player who leaves only if the match was full when that player came. Otherwise the place
    /// stays empty.
    /// </summary>
    public override void TankDisconnected(TankManager tank)
    {
        base.TankDisconnected(tank);
        if (tank.CameWhenFull)
            ReplaceLeaver(tank);
        // Before the first round the bots are still missing, so a side may be empty.
        if (!MatchOver && m_gameManager is { iniRoundPlaying: true } && teams.Count(static team => SizeOf(team) > 0) == 1)
            m_gameManager.HandleEveryoneBailed();
    }

    public override List<LeaderboardElement> GetLeaderboardElements() => Rank(
        teams.Select(team =>
            new LeaderboardElement(NetObject.None, team.TeamName, team.TeamColor, 0, team.Score, sufiLeaderboard)));

    // Colours are sent as bytes, so they are compared as bytes.
    private Team? Find(Color colour) => teams.Find(team => (Rgba)team.TeamColor == (Rgba)colour);

    private static Color ColorOf(TankManager tank) => tank.m_PlayerIdentity!.m_Color;

    private static int SizeOf(Team team) => GameManager.s_Tanks.Count(tank => ColorOf(tank) == team.TeamColor);

    private void IncrementTeamScore(Color killer)
    {
        if (teams.Find(team => team.TeamColor == killer) is not { } team)
            return;
        team.IncrementScore();
        if (team.Score < killLimit)
            return;
        winningTeam = team;
        MatchOver = true;
    }
}
