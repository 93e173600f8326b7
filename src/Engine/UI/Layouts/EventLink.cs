/*
 * Lets a layout name a method in text and has an event of a control call it. When created, the
 * link looks the method up by reflection with Find, reads the fixed values out of the call text
 * once with Values, and subscribes to the controls on its own object. Each event then runs through
 * the local Run, which chooses the arguments and invokes the method on the component that was
 * found.
 */
using System.Globalization;
using System.Reflection;

namespace Varno.Engine;

/// <summary>Ties an event of a control to an operation of the nearest class above that has it, such as click="OnOffset(-1)".</summary>
public sealed class EventLink : Component
{
    /// <summary>"click", "changed" or "entered".</summary>
    [TemplateField] public string Event { get; set; } = "";
    /// <summary>The operation, with its values if it takes any.</summary>
    [TemplateField] public string Call { get; set; } = "";

    private string Operation => Call.Split('(')[0].Trim();

    /// <summary>Finds the operation; null when no class above has it.</summary>
    internal static (Component Target, MethodInfo Method)? Find(SceneObject from, string operation)
    {
        // The search starts on the object itself and goes up; within one component it goes from
        // the derived type to its bases. DeclaredOnly makes each level list its own methods, so
        // private ones of base classes are found too. Of several overloads the first one listed is
        // taken.
        for (Transform? t = from.Transform; t is not null; t = t.Parent)
            foreach (Component c in t.SceneObject.Components)
                for (Type? type = c.GetType(); type is not null && type != typeof(Component); type = type.BaseType)
                    if (type.GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly).FirstOrDefault(m => m.Name == operation) is { } method)
                        return (c, method);
        return null;
    }

    protected override void OnCreated()
    {
        if (Find(SceneObject, Operation) is not var (target, method)) return;
        object?[]? given = Values(method);
        void Run(object? told)
        {
            if (!Exists(target)) return;
            ParameterInfo[] wanted = method.GetParameters();
            // Values written in the call win over what the event tells. Otherwise a method without
            // parameters gets none, and one with parameters gets a single value: the told one if
            // it fits, else the default of the type, so a click tied to a method with one int
            // passes 0.
            object?[] values = given is { Length: > 0 } ? given : wanted.Length == 0 ? [] : [told is not null && wanted[0].ParameterType.IsInstanceOfType(told) ? told : Default(wanted[0].ParameterType)];
            if (values.Length != wanted.Length) Log.Error($"{target.GetType().Name}.{method.Name} takes {wanted.Length} values, not {values.Length}");
            else method.Invoke(target, BindingFlags.DoNotWrapExceptions, null, values, null);
        }
        foreach (Component c in SceneObject.Components)
            switch (c, Event)
            {
                case (Button b, "click"): b.Clicked.AddFixed(() => Run(null)); break;
                case (Toggle t, "changed" or "click"): t.Changed.AddFixed(on => Run(on)); break;
                case (Slider s, "changed"): s.Changed.AddFixed(v => Run(v)); break;
                case (InputField i, "changed"): i.Changed.AddFixed(v => Run(v)); break;
                case (InputField i, "entered"): i.Entered.AddFixed(v => Run(v)); break;
                case (Dropdown d, "changed"): d.Changed.AddFixed(v => Run(v)); break;
                case (ITold told, "changed"): told.Told += v => Run(v); break;
            }
    }

    private static object? Default(Type type) => type.IsValueType ? Activator.CreateInstance(type) : null;

    private object?[]? Values(MethodInfo method)
    {
        int from = Call.IndexOf('('), to = Call.LastIndexOf(')');
        // OnOffset(-1) gives the one word "-1". OnOffset and OnOffset() both give null, which
        // leaves the choice to what the event tells.
        if (from < 0 || to <= from + 1) return null;
        string[] words = Call[(from + 1)..to].Split(',', StringSplitOptions.TrimEntries);
        ParameterInfo[] wanted = method.GetParameters();
        var values = new object?[words.Length];
        // A word beyond the parameters stays text, so the count differs and Run logs it instead of
        // calling.
        for (int i = 0; i < words.Length; i++)
            values[i] = i < wanted.Length && TemplateValues.TryRead(words[i].Trim('\''), wanted[i].ParameterType, out object? v) ? v : Convert.ToString(words[i], CultureInfo.InvariantCulture);
        return values;
    }
}

/// <summary>A control of the game's own that tells a value through "changed".</summary>
public interface ITold
{
    /// <summary>Raised with the value.</summary>
    event Action<object?>? Told;
}
