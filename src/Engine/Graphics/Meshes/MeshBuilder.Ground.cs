namespace Ironvale.Engine.Graphics;

public sealed partial class MeshBuilder
{
    /// <summary>
    /// Adds the surface of a height field. The function returns the colour of a facet from its centre and its normal.
    /// </summary>
    /// <param name="borders">
    /// Lines between colours, such as the edge of a road, each as a function that is 0 on the line and has different signs on its
    /// two sides. Facets are cut along them; otherwise the colours would end at the facets, in saw teeth.
    /// </param>
    public MeshBuilder Ground(
        HeightField field, Func<Vector3, Vector3, Color> colourAt, params ReadOnlySpan<Func<Vector3, float>> borders)
    {
        for (var column = 0; column < field.Columns; column++)
        {
            for (var row = 0; row < field.Rows; row++)
            {
                var a = field[column, row];
                var b = field[column + 1, row];
                var c = field[column, row + 1];
                var d = field[column + 1, row + 1];
                if (HeightField.IsCutUpwards(column, row))
                {
                    GroundTriangle([a, c, d], colourAt, borders);
                    GroundTriangle([a, d, b], colourAt, borders);
                }
                else
                {
                    GroundTriangle([a, c, b], colourAt, borders);
                    GroundTriangle([b, c, d], colourAt, borders);
                }
            }
        }
        return this;
    }

    /// <summary>Adds the vertical sides of a height field, down to a level, in coloured layers from the top down.</summary>
    public MeshBuilder Cut(HeightField field, float bottom, params int[] layers)
    {
        for (var column = 0; column < field.Columns; column++)
        {
            CutSide(field[column + 1, 0], field[column, 0], bottom, layers);
            CutSide(field[column, field.Rows], field[column + 1, field.Rows], bottom, layers);
        }
        for (var row = 0; row < field.Rows; row++)
        {
            CutSide(field[0, row], field[0, row + 1], bottom, layers);
            CutSide(field[field.Columns, row + 1], field[field.Columns, row], bottom, layers);
        }
        return this;
    }

    private void GroundTriangle(
        ReadOnlySpan<Vector3> corners, Func<Vector3, Vector3, Color> colourAt, ReadOnlySpan<Func<Vector3, float>> borders)
    {
        if (!Cutting.IsCrossed(corners, borders))
        {
            GroundFacet(corners, colourAt, []);
            return;
        }
        // Smaller triangles follow the bends of a border more closely.
        var (a, b, c) = (corners[0], corners[1], corners[2]);
        var (ab, bc, ca) = ((a + b) / 2, (b + c) / 2, (c + a) / 2);
        GroundFacet([a, ab, ca], colourAt, borders);
        GroundFacet([ab, b, bc], colourAt, borders);
        GroundFacet([ca, bc, c], colourAt, borders);
        GroundFacet([ab, bc, ca], colourAt, borders);
    }

    private void GroundFacet(
        ReadOnlySpan<Vector3> corners, Func<Vector3, Vector3, Color> colourAt, ReadOnlySpan<Func<Vector3, float>> borders)
    {
        for (var i = 0; i < borders.Length; i++)
        {
            if (Cutting.Split(corners, borders[i]) is not var (inside, outside))
                continue;
            GroundFacet(inside, colourAt, borders[(i + 1)..]);
            GroundFacet(outside, colourAt, borders[(i + 1)..]);
            return;
        }
        var centre = Vector3.Zero;
        foreach (var corner in corners)
            centre += corner / corners.Length;
        In(colourAt(centre, Vector3.Normalize(Triangulation.NormalOf(corners))), false);
        Facet(corners);
    }

    // The first two points are the upper corners of the side, as seen from outside.
    private void CutSide(Vector3 right, Vector3 left, float bottom, int[] layers)
    {
        for (var i = 0; i < layers.Length; i++)
        {
            var from = (float)i / layers.Length;
            var to = (i + 1f) / layers.Length;
            Plain(layers[i]);
            Facet(Down(right, from), Down(right, to), Down(left, to), Down(left, from));
        }

        // The upper layers follow the surface, the lower ones become level.
        Vector3 Down(Vector3 top, float share) => top with { Y = top.Y + (bottom - top.Y) * share };
    }
}
