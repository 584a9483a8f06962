namespace Ironvale.Engine.Graphics;

public sealed partial class MeshBuilder
{
    /// <summary>
    /// Adds the surface of a height field. The function returns the colour of a facet from its centre and its normal.
    /// </summary>
    public MeshBuilder Ground(HeightField field, Func<Vector3, Vector3, Color> colourAt)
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
                    GroundFacet(a, c, d, colourAt);
                    GroundFacet(a, d, b, colourAt);
                }
                else
                {
                    GroundFacet(a, c, b, colourAt);
                    GroundFacet(b, c, d, colourAt);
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

    private void GroundFacet(Vector3 a, Vector3 b, Vector3 c, Func<Vector3, Vector3, Color> colourAt)
    {
        In(colourAt((a + b + c) / 3, Vector3.Normalize(Vector3.Cross(b - a, c - a))), false);
        Facet(a, b, c);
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
