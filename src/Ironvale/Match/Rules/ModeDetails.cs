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

    /// <inheritdoc cref="RulesProcessor.Sides"/>
    public Color[] Sides => Rules?.Sides ?? [];

    private RulesProcessor? Rules => rulesProcessor?.Original.Get<RulesProcessor>();

    public bool enabled { get; init; } = true;

    public Texture? texture { get; init; }

    /// <summary>The key of the name's text, which servers send instead of the name.</summary>
    public string NameTag => $"MultiPlayerMods.{Id}Name";

    public string Name => m_name.Length > 0 ? m_name : Strings.GetValue(NameTag);

    /// <inheritdoc cref="RulesProcessor.FindSideAsSeen"/>
    public Team? FindSideAsSeen(Color side, Color own) => Rules?.FindSideAsSeen(side, own);

    public string Abbreviation => Strings.GetValue($"MultiPlayerMods.{Id}Abbreviation");

    public string Description =>
        m_description.Length > 0 ? m_description : Strings.GetValue($"MultiPlayerMods.{Id}Description");
}
