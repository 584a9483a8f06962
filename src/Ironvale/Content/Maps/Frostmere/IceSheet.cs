/*
 * Turns each sheet of IceField into a scene object with a collider and, if there is a window,
 * meshes for whole, cracked and broken ice. PlaceAll creates the sheets and calls Build on each;
 * this has to come before Show, which uses the collider that Build makes. Sheets enter the static
 * list All when created and leave it when destroyed, and At searches that list. A sheet's index in
 * IceField.Sheets seeds its cracks and floes, so they have the same shape wherever they are built.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Scenery;
using Ironvale.Content.Maps.Building;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;

namespace Ironvale.Content.Maps.Frostmere;

/// <summary>
/// The collider and the visible mesh of a sheet of ice. The server and each client build their own. For a thin sheet, a
/// <see cref="ThinIce"/> at the same place tells it the damage to show.
/// </summary>
internal sealed class IceSheet : Component
{
    private const float Gap = 0.07f;
    private const float Thickness = 0.34f;
    // How much lower the pieces of a broken sheet float than unbroken ice lies, in metres.
    private const float Afloat = 0.22f;

    private const int Ice = 0x6FA6C8;
    private const int Edge = 0xC4DFF0;
    private const int Crack = 0x1D4A73;

    private static readonly List<IceSheet> All = [];

    private MeshCollider floor = null!;
    private MeshRenderer? look;
    private Mesh? whole;
    private Mesh? cracked;
    private Mesh? floes;

    /// <summary>
    /// Empties the list at a reset, so that At can't return a sheet from before it.
    /// </summary>
    static IceSheet() => GameLoop.Resetting += static () => All.Clear();

    public static void PlaceAll(Site site)
    {
        for (var i = 0; i < IceField.Sheets.Count; i++)
        {
            var (at, isThin) = IceField.Sheets[i];
            var sheet = new SceneObject("Ice") { Layer = GameLayers.Ground, Position = new Vector3(at.X, IceField.Level, at.Y) };
            Vector2[] outline = [.. IceField.OutlineOf(i).Select(corner => corner - at)];
            sheet.Add(new IceSheet()).Build(outline, isThin, i);
            site.Keep(at.X, at.Y, 5);
        }
    }

    /// <summary>
    /// Picks the sheet with the nearest middle, the same rule by which IceField divides the lake.
    /// The sheets are placed at one height, so the height of the position doesn't affect the
    /// choice. A point ashore gets the nearest sheet too, and without sheets the result is null.
    /// </summary>
    public static IceSheet? At(Vector3 position) =>
        All.MinBy(sheet => Vector3.DistanceSquared(sheet.Position, position));

    /// <param name="health">
    /// The sheet's health, from 0 to 1. Below 0.55 the sheet shows cracks, and at 0 there is open water.
    /// </param>
    public void Show(float health)
    {
        // Tested before the collider is switched, so things drop at the moment the sheet breaks
        // and not again at a later call with 0. This and the collider work without a window as
        // well.
        if (floor.Enabled && health <= 0)
            DropThings();
        floor.Enabled = health > 0;
        if (look is null)
            return;
        look.Mesh = health <= 0 ? floes : health < 0.55f ? cracked : whole;
    }

    protected override void OnCreated() => All.Add(this);

    protected override void OnDestroyed() => All.Remove(this);

    /// <summary>Makes things that lie on the sheet fall into the water, such as trees.</summary>
    private void DropThings()
    {
        foreach (var thing in Engine.Objects.Scenes.FindAll<ImpactedEfect>(includeInactive: true))
        {
            if (At(thing.Position) == this)
                thing.LoseHold();
        }
    }

    private static MeshBuilder Begin(Vector2[] outline, bool isThin, int number)
    {
        var tint = Color.Lerp(Color.FromRgb(Ice), Color.White, (isThin ? 0 : 0.1f) + 0.05f * (number % 4));
        // Pulls each corner towards the middle by a fixed length: one at a distance of 5 moves to
        // 4.84 here and to 4.93 in the outer outline. The strip between them is the pale edge, and
        // the outer gap leaves a seam to the neighbours. A corner must not lie on the middle
        // itself, as its length is a divisor.
        var inner = Array.ConvertAll(outline, static corner => Flat(corner * (1 - 0.16f / corner.Length())));
        var outer = Array.ConvertAll(outline, static corner => Flat(corner * (1 - Gap / corner.Length())));
        var b = new MeshBuilder().Vary(0.012f).In(tint, false).Facet(inner);
        for (var i = 0; i < outline.Length; i++)
        {
            var next = (i + 1) % outline.Length;
            var down = new Vector3(0, Thickness, 0);
            b.Plain(Edge).Facet(outer[i], outer[next], inner[next], inner[i]);
            b.Plain(0x8FBAD6).Facet(outer[next], outer[i], outer[i] - down, outer[next] - down);
        }
        return b;
    }

    private static Vector3 Flat(Vector2 at) => new(at.X, 0, at.Y);

    /// <summary>Adds cracks that run from near the middle to the edge.</summary>
    private static MeshBuilder AddCracks(MeshBuilder b, Vector2[] outline, int number)
    {
        var random = new RandomSource(number);
        var middle = random.InDisc() * 0.7f;
        for (var i = 0; i < outline.Length; i++)
        {
            // Each side gets one crack that ends between 20% and 80% along it, bends about halfway
            // and sends a thinner branch towards a corner.
            var end = Vector2.Lerp(outline[i], outline[(i + 1) % outline.Length], random.Between(0.2f, 0.8f)) * 0.97f;
            var bend = Vector2.Lerp(middle, end, 0.5f) + random.InDisc() * 0.5f;
            Line(middle, bend, 0.1f);
            Line(bend, end, 0.07f);
            Line(bend, Vector2.Lerp(bend, outline[i], 0.6f), 0.05f);
        }
        return b;

        void Line(Vector2 from, Vector2 to, float width)
        {
            var aside = Vector2.Normalize(new Vector2(to.Y - from.Y, from.X - to.X)) * width / 2;
            // Lifts the crack just above the ice, since two faces in the same plane would flicker.
            var lift = new Vector3(0, 0.015f, 0);
            b.Plain(Crack).Facet(
                Flat(from - aside) + lift, Flat(to - aside) + lift, Flat(to + aside) + lift, Flat(from + aside) + lift);
            b.Facet(Flat(from + aside) + lift, Flat(to + aside) + lift, Flat(to - aside) + lift, Flat(from - aside) + lift);
        }
    }

    /// <summary>Builds the pieces that float where a sheet broke, one for each of its corners.</summary>
    private static Mesh BuildFloes(Vector2[] outline, int number)
    {
        var random = new RandomSource(number);
        var b = new MeshBuilder().Vary(0.03f);
        var heart = random.InDisc() * 0.8f;
        for (var i = 0; i < outline.Length; i++)
        {
            // A piece reaches from the middle of one side round the corner to the middle of the
            // next, so that neighbouring pieces start from a shared point.
            var before = Vector2.Lerp(outline[(i + outline.Length - 1) % outline.Length], outline[i], 0.5f);
            var after = Vector2.Lerp(outline[i], outline[(i + 1) % outline.Length], 0.5f);
            Vector2[] piece = [Vector2.Lerp(heart, outline[i], random.Between(0.2f, 0.4f)), before, outline[i], after];
            var middle = (piece[0] + piece[1] + piece[2] + piece[3]) / 4;
            var size = random.Between(0.5f, 0.8f);
            // Makes the corners relative to the piece's own middle, around which it shrinks and
            // tilts. The shrinking opens water between the pieces.
            var corners = Array.ConvertAll(piece, corner => Flat((corner - middle) * size));
            var tilt = Rotations.FromEuler(random.Between(-7, 7), random.Between(-14, 14), random.Between(-7, 7));
            b.At(Flat(middle * 0.96f) - new Vector3(0, Afloat, 0), tilt);
            AddSlab(b, corners, number + i);
        }
        return b.Build("floes");
    }

    private static void AddSlab(MeshBuilder b, Vector3[] corners, int tint)
    {
        var down = new Vector3(0, Thickness, 0);
        b.In(Color.Lerp(Color.FromRgb(Edge), Color.White, 0.08f * (tint % 4)), false).Facet(corners);
        for (var i = 0; i < corners.Length; i++)
        {
            var next = (i + 1) % corners.Length;
            b.Plain(0x8FBAD6).Facet(corners[next], corners[i], corners[i] - down, corners[next] - down);
        }
    }

    private void Build(Vector2[] outline, bool isThin, int number)
    {
        var corners = Array.ConvertAll(outline, Flat);
        var triangles = new List<int>();
        // A fan from corner 0: five corners give 0-1-2, 0-2-3 and 0-3-4. It needs a convex
        // outline, which an area of nearest points is. The collider keeps the full outline without
        // the visible gap, so the seams between sheets are no slits in the floor.
        for (var i = 1; i + 1 < corners.Length; i++)
            triangles.AddRange([0, i, i + 1]);
        floor = Object.Add(new MeshCollider { Vertices = corners, Indices = [.. triangles] });
        if (!Window.IsOpen)
            return;
        whole = Begin(outline, isThin, number).Build("ice");
        // Only thin ice breaks.
        cracked = isThin ? AddCracks(Begin(outline, isThin, number), outline, number).Build("cracked ice") : whole;
        // A firm sheet uses its whole mesh for all three states, so Show has a mesh to set in each
        // case.
        floes = isThin ? BuildFloes(outline, number) : whole;
        look = Object.Add(new MeshRenderer { Mesh = whole, Material = Material.Ground });
    }
}
