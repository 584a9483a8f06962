/*
 * Paints one shield-shaped texture per rank and keeps them in All, in the order of the ranks.
 * Soldier, Officer and General each pass Badge two background colours and a drawing step, and
 * Badge paints the shield first and then runs that step on top of it. Positions and sizes are
 * shares of the badge's side, with y growing downwards.
 */
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Catalogue;

/// <summary>
/// The badges of all ranks, beginning with the lowest: chevrons for soldiers, bars for officers, stars for generals. Their number
/// decides the number of ranks.
/// </summary>
public static class RankBadges
{
    // The width and height of a badge in pixels. Badges are this large because a promotion shows them large.
    private const int Side = 256;

    private static readonly Color Gold = Color.FromRgb(0xFFC75A);

    /// <summary>
    /// Seven soldiers, seven officers and four generals make 18 ranks, and an entry put in the
    /// middle moves all later ranks up by one. Gold must stay above this field, because static
    /// fields are set in the order of the text and the badges are drawn with it.
    /// </summary>
    public static readonly Texture[] All =
    [
        .. new[] { 0, 1, 2, 3 }.Select(static count => Soldier(count, bars: 0)),
        Soldier(3, bars: 1), Soldier(3, bars: 2), Soldier(3, bars: 3),
        .. new[] { 0, 1, 2, 3 }.Select(static count => Officer(count, stars: 0)),
        .. new[] { 1, 2, 3 }.Select(static count => Officer(1, count)),
        .. new[] { 1, 2, 3, 4 }.Select(General),
    ];

    private static Texture Soldier(int chevrons, int bars) => Badge($"soldier {chevrons}.{bars}", 0x53688F, 0x33415E, painter =>
    {
        if (chevrons == 0)
            painter.Disc(new(0.5f, 0.5f), 0.08f, Gold);
        // Without bars, the chevrons are centred at 0.46 whatever their number: each is 0.15 high
        // and begins 0.11 below the last, so three reach from 0.275 to 0.645. Bars need the room
        // below, so the chevrons then begin at 0.19.
        var top = bars > 0 ? 0.19f : 0.44f - chevrons * 0.055f;
        for (var i = 0; i < chevrons; i++)
            Chevron(painter, top + i * 0.11f);
        for (var i = 0; i < bars; i++)
            Bar(painter, 0.635f + i * 0.095f, 0.2f - i * 0.05f);
    });

    private static Texture Officer(int bars, int stars) => Badge($"officer {bars}.{stars}", 0x3E7C72, 0x23504C, painter =>
    {
        if (bars == 0)
            painter.Ring(new(0.5f, 0.48f), 0.12f, 0.05f, Gold);
        // Bars spread evenly around their common middle: three without stars lie at 0.33, 0.47 and
        // 0.61.
        for (var i = 0; i < bars; i++)
            Bar(painter, (stars > 0 ? 0.68f : 0.47f) + (i - (bars - 1) / 2f) * 0.14f, 0.22f);
        Stars(painter, stars, 0.42f, 0.12f);
    });

    private static Texture General(int stars) => Badge($"general {stars}", 0xB4493C, 0x6E2530, painter =>
    {
        // The highest rank gets one large star over a faint one with eight points, not four stars.
        if (stars == 4)
            painter.Star(new(0.5f, 0.48f), 0.3f, 8, Gold.WithAlpha(0.45f), 0.75f).Star(new(0.5f, 0.48f), 0.24f, 5, Gold);
        else
            Stars(painter, stars, 0.46f, stars == 3 ? 0.13f : 0.15f);
        Bar(painter, 0.76f, 0.14f);
    });

    private static Texture Badge(string name, int top, int bottom, Action<Painter> mark) =>
        new($"rank {name}", Side, Side, painter =>
        {
            Shield(painter, Color.FromRgb(0xF0DCA8), 0);
            Shield(painter, Color.FromRgb(bottom), 0.05f);
            painter.Polygon(
                Color.FromRgb(top), new(0.13f, 0.13f), new(0.87f, 0.13f), new(0.87f, 0.44f), new(0.5f, 0.56f), new(0.13f, 0.44f));
            mark(painter);
        });

    /// <summary>
    /// The tip and the lower corners move by their own shares of the inset, so that the rim stays
    /// about equally wide along the slanted edges. An inset of 0.05 lifts the tip from 0.97 to
    /// 0.905.
    /// </summary>
    private static void Shield(Painter painter, Color colour, float inset) => painter.Polygon(
        colour, new(0.08f + inset, 0.08f + inset), new(0.92f - inset, 0.08f + inset), new(0.92f - inset, 0.56f),
        new(0.8f - inset * 0.7f, 0.78f - inset * 0.6f), new(0.5f, 0.97f - inset * 1.3f),
        new(0.2f + inset * 0.7f, 0.78f - inset * 0.6f), new(0.08f + inset, 0.56f));

    private static void Chevron(Painter painter, float y) => painter
        .Line(new(0.27f, y + 0.15f), new(0.5f, y), 0.065f, Gold).Line(new(0.5f, y), new(0.73f, y + 0.15f), 0.065f, Gold);

    private static void Bar(Painter painter, float y, float halfWidth) =>
        painter.Box(new Rect(0.5f - halfWidth, y - 0.03f, halfWidth * 2, 0.06f), Gold, 0.02f);

    private static void Stars(Painter painter, int count, float y, float radius)
    {
        // Three stars form a triangle.
        for (var i = 0; i < count; i++)
        {
            var side = count == 3 ? i - 1 : i - (count - 1) / 2f;
            painter.Star(new(0.5f + side * radius * 1.65f, y + (count == 3 && i == 1 ? -radius * 0.9f : 0)), radius, 5, Gold);
        }
    }
}
