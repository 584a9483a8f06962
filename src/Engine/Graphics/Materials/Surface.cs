namespace Ironvale.Engine.Graphics;

/// <summary>How light and what lies behind meet a <see cref="Material"/>.</summary>
public enum Surface
{
    Solid,

    /// <summary>Solid, and shows the marks painted on the ground: tracks, craters, rings.</summary>
    Ground,

    /// <summary>Lit, with what lies behind shining through.</summary>
    Transparent,

    /// <summary>
    /// The same in small waves, each facet of which catches the sun now and then. Of the marks on the ground it shows the
    /// bright ones.
    /// </summary>
    Water,

    /// <summary>Its own light over what lies behind; brightest at the rim, times "_Gamma": force fields and beams.</summary>
    Glow,

    /// <summary>Shows its colours as they are, without light or shadow.</summary>
    Flat,
}
