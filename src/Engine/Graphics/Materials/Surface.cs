namespace Ironvale.Engine.Graphics;

/// <summary>
/// How a <see cref="Material"/> reflects light and covers what is behind it. The kinds are drawn in this order. Those from
/// <see cref="Decal"/> on let light through and don't hide what is drawn after them.
/// </summary>
public enum Surface
{
    Solid,

    /// <summary>Solid, and shows the marks on the ground, such as tracks, craters and rings.</summary>
    Ground,

    /// <summary>Lit and transparent, on the surface of a solid model. Water over the model covers the decal too.</summary>
    Decal,

    /// <summary>
    /// Lit and transparent, with small waves that reflect the sun now and then. Of the marks on the ground, it shows only bright
    /// ones, such as the rings around wading soldiers.
    /// </summary>
    Water,

    /// <summary>Lit and transparent, above the water, such as an arrow that floats over a target.</summary>
    Transparent,

    /// <summary>
    /// Shines over what is behind it, most at the edges of the shape. The property "_Gamma" is the strength. For force fields and
    /// beams.
    /// </summary>
    Glow,

    /// <summary>Shows its colours unchanged, without light and shadow.</summary>
    Flat,
}
