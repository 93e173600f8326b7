/*
 * Reads the instructions of an assembly's methods and returns, as sorted Type.Field names, the
 * static fields they change and no registered clearing empties. Missed gathers candidates with
 * Changes, drops those that MayLast excuses, then follows the calls of every action in the private
 * Clearings list of Statics and strikes out what Cleared finds. Both scans go by the order in
 * which a method names fields and calls, not by tracing values, so a match is a good guess and no
 * proof.
 */
using System.Reflection;
using System.Reflection.Emit;
using System.Runtime.CompilerServices;

namespace Varno.Tests;

/// <summary>Finds the static fields that change while the game runs and that no clearing of <see cref="Statics"/> touches, by reading the compiled code.</summary>
internal static class StaticState
{
    private const BindingFlags All = BindingFlags.Static | BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
    private static readonly string[] Changers = ["Add", "TryAdd", "set_Item", "Enqueue", "Push", "Insert", "AddRange", "GetOrAdd", "AddOrUpdate", "AddLast", "AddFirst"];
    private static readonly string[] Clearers = ["Clear", "RemoveAll", "Reset", "Dispose", "Fill"];

    public static IReadOnlyList<string> Missed(Assembly assembly)
    {
        Type[] types = [.. assembly.GetTypes().Where(t => !t.ContainsGenericParameters)];
        // A static initializer may register a clearing, and that of a type nobody has touched has
        // not run yet. So this comes before Clearings is read.
        foreach (Type t in types)
            if (t.TypeInitializer is not null) RuntimeHelpers.RunClassConstructor(t.TypeHandle);

        var changed = new HashSet<FieldInfo>();
        // Static constructors are left out because they give a field its first value, which is no
        // change during the game.
        foreach (MethodBase m in types.SelectMany(Methods))
            if (m is not ConstructorInfo { IsStatic: true }) changed.UnionWith(Changes(m));
        changed.RemoveWhere(f => f.DeclaringType!.Assembly != assembly || f.DeclaringType.Name.StartsWith('<') || f.Name.StartsWith("<>", StringComparison.Ordinal) || MayLast(f));

        var clearings = (List<Action>)typeof(Statics).GetField("Clearings", BindingFlags.Static | BindingFlags.NonPublic)!.GetValue(null)!;
        var seen = new HashSet<MethodBase>();
        foreach (Action clearing in clearings.ToArray())
        {
            // A clearing may be a method of an object that a static field holds. That field counts
            // as cleared without a look at the method's code.
            changed.RemoveWhere(f => clearing.Target is { } target && ReferenceEquals(f.GetValue(null), target));
            Follow(clearing.Method);
        }
        return [.. changed.Select(f => $"{f.DeclaringType!.Name}.{f.Name}").Order()];

        void Follow(MethodBase method)
        {
            // The set of seen methods ends recursion, and calls that leave the assembly are not
            // followed.
            if (method.Module.Assembly != assembly || !seen.Add(method)) return;
            changed.ExceptWith(Cleared(method));
            foreach ((_, MemberInfo member) in CodeAhead.Named(method))
                if (member is MethodBase called) Follow(called);
        }
    }

    /// <summary>The static fields that a method sets anew, or whose object it tells to empty itself. One that is merely read stays as it was.</summary>
    private static IEnumerable<FieldInfo> Cleared(MethodBase method)
    {
        var read = new List<FieldInfo>();
        foreach ((OpCode code, MemberInfo member) in CodeAhead.Named(method))
            if (member is FieldInfo { IsStatic: true } f)
            {
                // Taking the address counts as setting, since a struct is reset through its
                // address.
                if (code == OpCodes.Ldsfld) read.Add(f);
                else yield return f;
            }
            else if (member is MethodBase { Name: nameof(Array.Clear) } clear && clear.DeclaringType == typeof(Array) && read is [.., var emptied]) yield return emptied;
            else if (member is MethodBase { IsStatic: false } called)
                foreach (FieldInfo told in read.Where(r => r.FieldType == called.DeclaringType && Clearers.Contains(called.Name)).ToArray()) yield return told;
    }

    private static IEnumerable<MethodBase> Methods(Type t) => [.. t.GetMethods(All), .. t.GetConstructors(All)];

    /// <summary>Fields, auto-properties and whole classes may say that they outlive a reset.</summary>
    private static bool MayLast(FieldInfo f)
    {
        // The attribute of an auto-property sits on the property, not on its field. For
        // "<Count>k__BackingField" end is 6, and [1..6] gives "Count".
        int end = f.Name.IndexOf(">k__", StringComparison.Ordinal);
        MemberInfo member = end > 0 ? f.DeclaringType!.GetProperty(f.Name[1..end], All)! : f;
        for (Type? t = f.DeclaringType; t is not null; t = t.DeclaringType)
            if (t.IsDefined(typeof(OutlivesResetAttribute))) return true;
        return member.IsDefined(typeof(OutlivesResetAttribute));
    }

    /// <summary>The static fields that a method sets, or whose collection it adds to.</summary>
    private static IEnumerable<FieldInfo> Changes(MethodBase method)
    {
        var read = new List<FieldInfo>();
        foreach ((OpCode code, MemberInfo member) in CodeAhead.Named(method))
            if (member is FieldInfo { IsStatic: true } f)
            {
                // A plain read is only remembered: it becomes a change when a later call in the
                // same method is a Changer declared by the field's own type.
                if (code == OpCodes.Stsfld || code == OpCodes.Ldsflda && !f.IsInitOnly) yield return f;
                else read.Add(f);
            }
            else if (member is MethodInfo called && Changers.Contains(called.Name))
                foreach (FieldInfo changed in read.Where(r => r.FieldType == called.DeclaringType)) yield return changed;
    }
}
