using System.Reflection;
using System.Runtime.CompilerServices;

namespace Varno.Game;

/// <summary>Compiles what fights need while the player is still somewhere else: otherwise the first one would stand still again and again for a moment.</summary>
public static class FirstUse
{
    private const BindingFlags Own = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static | BindingFlags.DeclaredOnly;
    private static readonly string[] Assemblies = ["Varno.Battle", "Varno.Engine", "Varno.Game", "Varno.Shared"];

    private const float TitleComes = 2;

    /// <summary>Begins beside the game, once the title stands.</summary>
    public static void Begin() => Tweens.Call(VarnoGameManager.Instance, TitleComes, () =>
        new Thread(Prepare) { IsBackground = true, Priority = ThreadPriority.BelowNormal }.Start()).IgnoreTimeScale();

    public static void Prepare()
    {
        // Stage files are read by code that is made for each kind of record.
        foreach (Type record in typeof(IStageRecord).Assembly.GetTypes())
            if (record is { IsInterface: false } && record.IsAssignableTo(typeof(IStageRecord))) JsonHelper.Deserialize("{}", record);
        foreach (Assembly assembly in AppDomain.CurrentDomain.GetAssemblies().Where(a => Assemblies.Contains(a.GetName().Name)))
            foreach (Type type in assembly.GetTypes())
            {
                if (type.ContainsGenericParameters) continue;
                foreach (MethodBase method in type.GetMethods(Own).Cast<MethodBase>().Concat(type.GetConstructors(Own)))
                    if (!method.IsAbstract && !method.ContainsGenericParameters && !method.IsStaticConstructor()) Compile(method);
            }
    }

    private static bool IsStaticConstructor(this MethodBase method) => method is ConstructorInfo { IsStatic: true };

    private static void Compile(MethodBase method)
    {
        try { RuntimeHelpers.PrepareMethod(method.MethodHandle); }
        // Whatever can't be compiled alone is compiled when it is needed.
        catch (Exception e) when (e is InvalidOperationException or TypeLoadException or NotSupportedException or MissingMethodException or ArgumentException) { }
    }
}
