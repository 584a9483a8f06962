using System.Reflection;

namespace Ironvale.Engine.BehaviourTrees;

/// <summary>
/// A field of a task, and the function that gives its value for one tree: a new value, or one of the tree's variables.
/// </summary>
internal sealed record FieldSetting(FieldInfo Field, Func<TreeVariables, object?> Make);

/// <summary>A task of a behaviour tree as the tree's asset (its file) describes it, with its settings and children.</summary>
internal sealed record TaskDefinition(Type Type, FieldSetting[] Settings, TaskDefinition[] Children)
{
    /// <summary>Creates the task and its children, and adds them to a list in the asset's order.</summary>
    public TreeTask Make(TreeVariables variables, List<TreeTask> made)
    {
        var task = (TreeTask)Activator.CreateInstance(Type)!;
        made.Add(task);
        Apply(task, variables);
        if (task is ParentTask parent)
            parent.Children = [.. Children.Select(child => child.Make(variables, made))];
        return task;
    }

    /// <summary>
    /// Makes a task and its children as <see cref="Make"/> made them: they forget their last use and whom they knew.
    /// </summary>
    public void Restore(TreeTask task, TreeVariables variables)
    {
        var fresh = Activator.CreateInstance(Type);
        foreach (var field in TreeTypes.StateOf(Type))
            field.SetValue(task, field.GetValue(fresh));
        Apply(task, variables);
        for (var i = 0; i < Children.Length; i++)
            Children[i].Restore(((ParentTask)task).Children[i], variables);
    }

    private void Apply(TreeTask task, TreeVariables variables)
    {
        foreach (var (field, make) in Settings)
            field.SetValue(task, make(variables));
    }
}
