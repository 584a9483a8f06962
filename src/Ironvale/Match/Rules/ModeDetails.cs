using Ironvale.Engine.Graphics;
using Ironvale.Match.Rules;

namespace Ironvale.Match;

/// <summary>A game mode: its rules and its texts in the menus.</summary>
public sealed class ModeDetails
{
    private readonly string m_name = "";
    private readonly string m_description = "";

    public ModeDetails() { }

    /// <summary>Describes the rules of a single map.</summary>
    public ModeDetails(string name, string description, Template? rulesProcessor)
    {
        m_name = name;
        m_description = description;
        this.rulesProcessor = rulesProcessor;
    }

    /// <summary>The mode's id; empty for the rules of a single map.</summary>
    public string Id { get; init; } = "";

    public Template? rulesProcessor { get; init; }

    /// <summary>The colours of the sides from which players choose; empty when each player fights alone.</summary>
    public Color[] Sides => Rules?.Sides ?? [];

    private RulesProcessor? Rules => rulesProcessor?.Original.Get<RulesProcessor>();

    public bool enabled { get; init; } = true;

    /// <summary>How many tanks take part in a battle against bots, the player's included.</summary>
    public int botBattlePlaces { get; init; } = 8;

    public Texture? texture { get; init; }

    /// <summary>The key of the name's text, which servers send instead of the name.</summary>
    public string NameTag => $"MultiPlayerMods.{Id}Name";

    public string Name => m_name.Length > 0 ? m_name : Strings.GetValue(NameTag);

    /// <summary>
    /// Returns the side whose name and colour a player sees for the given side, or null if no side has that colour. All players
    /// see their own side as the first one.
    /// </summary>
    /// <param name="side">The colour of the side.</param>
    /// <param name="own">The colour of the player's own side.</param>
    public Team? FindSideAsSeen(Color side, Color own) => Rules?.FindSideAsSeen(side, own);

    public string Abbreviation => Strings.GetValue($"MultiPlayerMods.{Id}Abbreviation");

    public string Description =>
        m_description.Length > 0 ? m_description : Strings.GetValue($"MultiPlayerMods.{Id}Description");
}
