/*
 * Turns a solid, given as corners and faces of corner indices, into a list of flat facets. The
 * constructor does all the work: it shrinks the faces, then joins neighbours through a table of
 * directed edges. A cube gives 6 faces, 12 strips and 8 corner facets, 26 in all; without a bevel,
 * only the 6 faces.
 */
namespace Ironvale.Engine.Graphics;

/// <summary>
/// Bevels the edges and corners of a closed solid: each face is shrunk in its own plane, then the gaps are filled with a
/// strip for each edge and a small facet for each corner.
/// </summary>
internal sealed class BevelledSolid
{
    private readonly int[][] faces;
    private readonly Vector3[][] shrunk;
    /// <summary>
    /// Neighbouring faces must run along their common edge in opposite directions. Two that run the
    /// same way would make Add throw.
    /// </summary>
    private readonly Dictionary<(int From, int To), int> faceOfEdge = [];

    public BevelledSolid(ReadOnlySpan<Vector3> corners, int[][] faces, float bevel)
    {
        this.faces = faces;
        shrunk = new Vector3[faces.Length][];
        for (var face = 0; face < faces.Length; face++)
        {
            var outline = new Vector3[faces[face].Length];
            for (var i = 0; i < outline.Length; i++)
            {
                outline[i] = corners[faces[face][i]];
                faceOfEdge.Add((faces[face][i], faces[face][(i + 1) % outline.Length]), face);
            }
            shrunk[face] = bevel > 0 ? Shrink(outline, bevel) : outline;
            Facets.Add(shrunk[face]);
        }
        if (bevel <= 0)
            return;
        FillEdges();
        for (var corner = 0; corner < corners.Length; corner++)
            FillCorner(corner);
    }

    public List<Vector3[]> Facets { get; } = [];

    private static Vector3[] Shrink(Vector3[] outline, float by)
    {
        var normal = Triangulation.NormalOf(outline);
        var result = new Vector3[outline.Length];
        for (var i = 0; i < outline.Length; i++)
        {
            var here = outline[i];
            var back = outline[(i + outline.Length - 1) % outline.Length] - here;
            var ahead = outline[(i + 1) % outline.Length] - here;
            var backLength = back.Length();
            var aheadLength = ahead.Length();
            back = back / backLength;
            ahead = ahead / aheadLength;
            var cross = Vector3.Cross(ahead, back);
            var sine = MathF.Max(cross.Length(), 0.05f);
            // Dividing by the sine puts the corner at the bevel's distance from both edges: a
            // bevel of 0.1 moves it 0.1 along each edge at 90 degrees, but 0.115 at 60. The limit
            // keeps short edges from being used up at right angles.
            var distance = MathF.Min(by / sine, 0.45f * MathF.Min(backLength, aheadLength));
            // At a reflex corner the two directions point out of the face, so the shift is
            // reversed.
            result[i] = here + (back + ahead) * (Vector3.Dot(cross, normal) < 0 ? -distance : distance);
        }
        return result;
    }

    private void FillEdges()
    {
        foreach (var ((from, to), face) in faceOfEdge)
        {
            // Handles each edge once, from its lower index; an edge with only one face gets no
            // strip.
            if (from > to || !faceOfEdge.TryGetValue((to, from), out var other))
                continue;
            Facets.Add([At(face, to), At(face, from), At(other, from), At(other, to)]);
        }
    }

    private void FillCorner(int corner)
    {
        var first = Array.FindIndex(faces, face => face.Contains(corner));
        if (first < 0)
            return;
        var facet = new List<Vector3>();
        var outwards = Vector3.Zero;
        var face = first;
        do
        {
            facet.Add(At(face, corner));
            outwards += Vector3.Normalize(Triangulation.NormalOf(shrunk[face]));
            // Steps to the face across the edge that leaves the corner. At an open edge the walk
            // ends without a facet.
            var next = faces[face][(Array.IndexOf(faces[face], corner) + 1) % faces[face].Length];
            if (!faceOfEdge.TryGetValue((next, corner), out face))
                return;
        }
        while (face != first);
        // The walk can circle the corner either way, so the faces' summed normals decide the
        // winding.
        if (Vector3.Dot(Triangulation.NormalOf([.. facet]), outwards) < 0)
            facet.Reverse();
        Facets.Add([.. facet]);
    }

    private Vector3 At(int face, int corner) => shrunk[face][Array.IndexOf(faces[face], corner)];
}
