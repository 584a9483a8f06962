using Ironvale.Combat.Rendering;
using Ironvale.Content.Looks;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Models;

/// <summary>
/// Puts the look of equipment and aircraft together, as <see cref="VehicleParts"/> does for land vehicles. What is painted shows
/// the owner's colour; all of it shows hits, and becomes a wreck.
/// </summary>
internal sealed class MachineParts
{
    private readonly string name;
    private readonly OwnerPaint paint;
    private readonly BattleScars scars;

    /// <param name="model">The render model's top.</param>
    /// <param name="name">For its meshes.</param>
    /// <param name="usual">Its colour while it is nobody's.</param>
    public MachineParts(SceneObject model, string name, int usual)
    {
        Model = model;
        this.name = name;
        paint = model.Add(new OwnerPaint { m_Usual = Color.FromRgb(usual) });
        scars = model.Add<BattleScars>();
    }

    public SceneObject Model { get; }

    /// <summary>Something that moves by itself, or all that doesn't.</summary>
    public SceneObject Add(string part, Vector3 at, VehicleParts.Shape shape, SceneObject? parent = null)
    {
        var made = Node(part, at, parent);
        var look = new ArmourPart($"{name} {part}", shape);
        var armour = made.Add(new MeshRenderer { Mesh = look.Whole, Material = Camouflage.Armour, Paint = paint.m_Usual });
        paint.m_Parts.Add(armour);
        scars.Renderers.Add(armour);
        scars.Parts.Add(look);
        return made;
    }

    /// <summary>A place, such as a muzzle.</summary>
    public SceneObject Node(string part, Vector3 at, SceneObject? parent = null) =>
        new(part, parent ?? Model) { LocalPosition = at };
}
