using System.Buffers.Binary;
using System.Collections;
using System.Reflection;
using System.Reflection.Emit;
using System.Runtime.CompilerServices;

namespace Varno.Engine;

/// <summary>Compiles code before anybody calls it, on any thread: methods, and with each one the generic code that it uses, since that is made anew for each kind of value.</summary>
public sealed class CodeAhead
{
    /// <summary>Begins the names of two bytes.</summary>
    private const byte LongName = 0xFE;
    /// <summary>Types of types of types: generic code may need ever new ones, and would never be done.</summary>
    private const int Deepest = 6;
    private const BindingFlags Own = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static | BindingFlags.DeclaredOnly;
    /// <summary>What a walk through a list calls by an interface, or inside the framework.</summary>
    private static readonly string[] Walk = ["MoveNext", "get_Current", "GetEnumerator", "ToArray", "ToList", "Dispose"];
    private static readonly Dictionary<short, OpCode> Codes = typeof(OpCodes).GetFields().Select(field => (OpCode)field.GetValue(null)!).ToDictionary(code => code.Value);

    private readonly HashSet<MethodBase> _known = [];
    private readonly Stack<MethodBase> _open = [];

    /// <summary>All that a class does by itself. Nothing of it runs.</summary>
    public void Compile(Type type)
    {
        foreach (MethodBase method in type.GetMethods(Own).Cast<MethodBase>().Concat(type.GetConstructors(Own))) Add(method);
        while (_open.TryPop(out MethodBase? method))
        {
            // Whatever can't be compiled alone, or read, is compiled when it is needed.
            try
            {
                Make(method);
                foreach ((_, MemberInfo used) in Named(method)) Use(used);
            }
            catch (Exception) { }
        }
    }

    private void Add(MethodBase method)
    {
        if (!method.IsAbstract && !method.ContainsGenericParameters && !TypesOf(method).Any(static type => IsDeep(type, Deepest)) && _known.Add(method)) _open.Push(method);
    }

    private static bool IsDeep(Type type, int left) => left == 0 || Array.Exists(type.GetGenericArguments(), inner => IsDeep(inner, left - 1));

    private static void Make(MethodBase method)
    {
        // Before somebody has asked for its address, the runtime passes over what others call by an interface.
        method.MethodHandle.GetFunctionPointer();
        RuntimeTypeHandle[] types = [.. TypesOf(method).Select(type => type.TypeHandle)];
        RuntimeHelpers.PrepareMethod(method.MethodHandle, types.Length > 0 ? types : null);
    }

    private static IEnumerable<Type> TypesOf(MethodBase method) =>
        (method.DeclaringType?.GetGenericArguments() ?? []).Concat(method.IsGenericMethod ? method.GetGenericArguments() : []);

    /// <summary>The fields and methods that a method's code names, in their order, and what it does with each.</summary>
    public static IEnumerable<(OpCode Code, MemberInfo Member)> Named(MethodBase method)
    {
        byte[] code = method.GetMethodBody()?.GetILAsByteArray() ?? [];
        Type[]? ofType = method.DeclaringType?.GetGenericArguments(), ofMethod = method.IsGenericMethod ? method.GetGenericArguments() : null;
        for (int at = 0; at < code.Length;)
        {
            short name = code[at++];
            if (name == LongName) name = (short)(LongName << 8 | code[at++]);
            OpCode does = Codes[name];
            if (does.OperandType is OperandType.InlineMethod or OperandType.InlineField && method.Module.ResolveMember(Number(), ofType, ofMethod) is { } member) yield return (does, member);
            at += does.OperandType switch
            {
                OperandType.InlineNone => 0,
                OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
                OperandType.InlineVar => 2,
                OperandType.InlineI8 or OperandType.InlineR => 8,
                OperandType.InlineSwitch => 4 + 4 * Number(),
                _ => 4,
            };

            int Number() => BinaryPrimitives.ReadInt32LittleEndian(code.AsSpan(at));
        }
    }

    /// <summary>Adds the generic code among it.</summary>
    private void Use(MemberInfo used)
    {
        Type? type = used.DeclaringType;
        if (used is MethodBase method && TypesOf(method).ToArray() is { Length: > 0 } types && (!IsOfFramework(method) || Array.Exists(types, one => one.IsValueType))) Add(method);
        if (type is not { IsConstructedGenericType: true }) return;
        if (type.TypeInitializer is { } beginning) Add(beginning);
        if (used is ConstructorInfo && type.IsAssignableTo(typeof(IEnumerator))) AddWalk(type);
    }

    /// <summary>It brings along the code that all classes share.</summary>
    private static bool IsOfFramework(MethodBase method) => method.Module.Assembly == typeof(object).Assembly || method.Module.Assembly == typeof(Enumerable).Assembly;

    private void AddWalk(Type iterator)
    {
        for (Type? type = iterator; type is { IsConstructedGenericType: true }; type = type.BaseType)
            foreach (MethodInfo method in type.GetMethods(Own))
                if (method.IsVirtual && Walk.Contains(method.Name[(method.Name.LastIndexOf('.') + 1)..])) Add(method);
    }
}
