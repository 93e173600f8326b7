using System.Reflection;

namespace Varno.Game;

/// <summary>Compiles what the game needs while the player is still at the title: otherwise each screen, and above all the first fight, would stand still again and again for a moment.</summary>
public static class FirstUse
{
    private static readonly string[] Assemblies = ["Varno.Engine", "Varno.Shared", "Varno.Game", "Varno.Screens", "Varno.Battle", "Varno.Content.Heroes", "Varno.Content.Mobs"];

    private const float TitleComes = 2;

    /// <summary>Begins beside the game, once the title stands.</summary>
    public static void Begin() => Tweens.Call(VarnoGameManager.Instance, TitleComes, () =>
    {
        new Thread(PrepareAside) { IsBackground = true, Priority = ThreadPriority.BelowNormal }.Start();
        VarnoGameManager.Instance.StartRoutine(ReadAhead());
    }).IgnoreTimeScale();

    /// <summary>Models, motions and effects, a file in each frame.</summary>
    private static IEnumerator<Wait?> ReadAhead()
    {
        while (AssetBundles.ReadAhead()) yield return null;
    }

    private static void PrepareAside()
    {
        try { Prepare(); }
        catch (Exception e) { Log.Error("the game's code isn't ready yet, and will be when it is needed", e); }
    }

    public static void Prepare()
    {
        // Stage files are read by code that is made for each kind of record, and for each of its values.
        foreach (Type record in typeof(IStageRecord).Assembly.GetTypes())
            if (record is { IsInterface: false } && record.IsAssignableTo(typeof(IStageRecord))) JsonHelper.Deserialize(JsonHelper.Serialize(Activator.CreateInstance(record)), record);
        var code = new CodeAhead();
        foreach (Assembly assembly in AppDomain.CurrentDomain.GetAssemblies().Where(a => Assemblies.Contains(a.GetName().Name)))
            foreach (Type type in assembly.GetTypes())
            {
                if (type.ContainsGenericParameters) continue;
                code.Compile(type);
                if (!type.IsAbstract && (type.IsAssignableTo(typeof(Component)) || type.IsDefined(typeof(TemplateDataAttribute), inherit: true))) TemplateFields.Of(type).Prepare();
            }
        // Whatever the start has left behind goes now: it would stop the first fight for 40 ms.
        GC.Collect();
    }
}
