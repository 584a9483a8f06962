using Ironvale.Combat.Rendering;
using Ironvale.Content.Looks;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Models;

/// <summary>
/// Builds the models of equipment and aircraft, as <see cref="VehicleParts"/> does for land vehicles. Painted parts show the
/// owner's colour. All parts show damage, and appear in the wreck.
/// </summary>
internal sealed class MachineParts
{
    private readonly string name;
    private readonly OwnerPaint paint;
    private readonly BattleScars scars;

    /// <param name="model">The root object of the render model.</param>
    /// <param name="name">The beginning of the names of all meshes.</param>
    /// <param name="usual">The colour of the painted parts while the thing has no owner.</param>
    public MachineParts(SceneObject model, string name, int usual)
    {
        Model = model;
        this.name = name;
        paint = model.Add(new OwnerPaint { m_Usual = Color.FromRgb(usual) });
        scars = model.Add<BattleScars>();
    }

    public SceneObject Model { get; }

    /// <summary>
    /// Adds a visible part. Only parts that move by themselves need a call of their own; all others belong in one mesh.
    /// </summary>
    public SceneObject Add(string part, Vector3 at, VehicleParts.Shape shape, SceneObject? parent = null)
    {
        var made = Node(part, at, parent);
        var look = Template.Share(() => new ArmourPart($"{name} {part}", shape));
        var armour = made.Add(new MeshRenderer { Mesh = look.Whole, Material = Camouflage.Armour, Paint = paint.m_Usual });
        paint.m_Parts.Add(armour);
        scars.Renderers.Add(armour);
        scars.Parts.Add(look);
        return made;
    }

    /// <summary>Adds an empty object that marks a place, such as a muzzle.</summary>
    public SceneObject Node(string part, Vector3 at, SceneObject? parent = null) =>
        new(part, parent ?? Model) { LocalPosition = at };
}
