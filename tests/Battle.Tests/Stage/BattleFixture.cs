using Varno.AssetBuilder;

namespace Varno.Battle.Tests;

/// <summary>Stands where it was put until it is beaten.</summary>
public sealed class DummyFoe : EnemyControllerBase;

/// <summary>
/// A stage out of a few lines of text, as docs/stages.md tells them, with a hero whose keys the test holds and foes who only stand there.
/// No window is needed, and minutes of play pass in a moment.
/// </summary>
public abstract class BattleFixture : HeroFixture
{
    private const string Name = "stage01_0101";
    /// <summary>What foes are made of.</summary>
    private const string Dummy = "enemy_dummy";
    protected const int StageId = 11, Gift = 801, Crushed = 802, Jet = 803;

    /// <summary>The calls of the stage so far, by their numbers.</summary>
    protected readonly List<int> Calls = [];
    /// <summary>What was done to heroes by skills of the stage.</summary>
    protected readonly List<int> Struck = [];

    protected static StageUpdate Stage => StageResManager.GetStageUpdate()!;
    protected static IEnumerable<EnemyControllerBase> Foes => Fight.Now.Foes.Select(f => f.mEnemy!);

    protected override void MakeFloor() { }

    /// <summary>Builds the stage's files, loads them as the game does, and lets the hero come to its start. Rows of the picture are as wide as they are.</summary>
    protected Hero Play(string picture, string lines = "", Action<STAGE_TABLE>? row = null, string room = "street")
    {
        Theme.ReadFolder(Path.Combine(Assets, "ui/theme"));
        MakeRows();
        MakeStage(row);
        Bring(Write($"theme plain\n\nroom {room}\n{picture.Trim('\n')}\n\n{lines}\n"));
        GenericEventManager.Instance.AttachEvent<StageEventCall>(EventManager.ID.STAGE_EVENT_CALL, call => Calls.Add(call.nID));
        GenericEventManager.Instance.AttachEvent<EventManager.StageSkillAtkTargetParam>(EventManager.ID.STAGE_SKILL_ATK_TARGET, hit => Struck.Add(hit.nSkillID));
        IBattle.Current.Init();
        StageHelper.Instance.nLastStageID = StageId;
        StageRun.Current = new() { StageKey = Name + "_e1", Difficulty = 1 };
        (StageUpdate.bIsHost, StageUpdate.Seed) = (true, 7);
        new SceneObject("StageUpdate").Add<StageUpdate>();
        PlayerBuilder? builder = null;
        try { Until(() => (builder = Scenes.FindFirst<PlayerBuilder>()) is not null); }
        catch (TimeoutException) { Assert.Fail($"the stage never began ({StageLoads.Progress:P0} loaded):\n{string.Join('\n', Said)}"); }
        Vector3 start = builder!.Transform.Position;
        EngineObject.RemoveNow(builder.SceneObject);
        Hero hero = Come(start.X, start.Y, h =>
        {
            h.sNetSerialID = "me";
            Equip(h);
        });
        if (VarnoSceneManager.Instance.MainCamera?.SceneObject.Get<CameraControl>() is { } camera)
        {
            camera.Target = hero.Controller;
            camera.Init();
        }
        Until(() => !hero.LockInput && hero.CurMainStatus == HeroStatus.MainStatus.IDLE);
        Frames(3);
        return hero;
    }

    /// <summary>What he brings along.</summary>
    protected virtual void Equip(Hero hero) { }

    /// <summary>Foes and skills that the stage may name.</summary>
    protected virtual void MakeRows()
    {
        Data.MOB_TABLE_DICT[1011] = new() { n_ID = 1011, n_GROUP = 1011, n_DIFFICULTY = 1, n_HP = 100, s_NAME = "Dummy", s_MODEL = Dummy };
        Row(Gift, r => (r.s_NAME, r.s_MODEL, r.n_SPEED) = ("gift", "fxhit_common_000", 4));
        Row(Crushed, r => (r.s_NAME, r.n_EFFECT, r.f_EFFECT_X, r.n_RELOAD) = ("crushed", 12, 10, 900));
        Row(Jet, r => (r.s_NAME, r.n_TYPE, r.n_EFFECT, r.f_EFFECT_X, r.s_MODEL, r.n_SPEED, r.f_DISTANCE, r.n_RELOAD) = ("jet", 1, 12, 10, "p_steam_000", 7, 6, 300));
    }

    private static void MakeStage(Action<STAGE_TABLE>? change)
    {
        var stage = new STAGE_TABLE { n_ID = StageId, n_MAIN = 1, n_DIFFICULTY = 1, n_ENV_DAMAGE = 10, n_CLEAR1 = 1, n_CLEAR2 = 2, n_CLEAR_VALUE2 = 60, n_CLEAR3 = 3, n_CLEAR_VALUE3 = 50 };
        change?.Invoke(stage);
        Data.STAGE_TABLE_DICT[StageId] = stage;
    }

    /// <summary>The bundles that the asset builder makes of a stage.</summary>
    private Build Write(string stage)
    {
        string sources = Path.Combine(Folder, "assets");
        Put("tables/foes.table", string.Concat(Data.MOB_TABLE_DICT.Values.Select(m => $"MOB_TABLE {m.n_ID} n_GROUP={m.n_GROUP} s_NAME=\"{m.s_NAME}\" s_MODEL={m.s_MODEL}\n")));
        Put("tables/skills.table", $"SKILL_TABLE {Gift} s_NAME=gift\nSKILL_TABLE {Crushed} s_NAME=crushed\nSKILL_TABLE {Jet} s_NAME=jet\n");
        // It flies; all others need a floor.
        Put("templates/prefab/enemy/enemy_lamp_moth.template", "<template use=\"airborne\"/>");
        Put("stages/themes/common.theme", string.Concat(Mason.Parts.Union(SkyPainter.Common).Select(p => $"draw {p} 8 8\n  <path d=\"M0 0h8v8\"/>\n")));
        Put("stages/themes/plain.theme", "tint #38699A");
        Put($"stages/{Name}.stage", stage);
        var build = new Build(sources, typeof(TableStep), typeof(StageStep));
        build.Run(useCache: false);
        Assert.DoesNotContain(build.Faults, f => f.StartsWith("stages/", StringComparison.Ordinal));
        return build;

        void Put(string path, string text)
        {
            string file = Path.Combine(sources, path);
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.WriteAllText(file, text);
        }
    }

    private static void Bring(Build build)
    {
        AssetsBundleManager.Instance.UseOnly(
        [
            .. build.Bundles.Where(b => !b.Key.StartsWith("texture", StringComparison.Ordinal)).Select(b => (b.Key, BundleFile.Write(b.Value))),
            .. All("prefab/stage/"), .. All("prefab/enemy/"),
            One("prefab/enemy/" + Dummy, "template", "<template use=\"foe\"><DummyFoe/></template>"u8.ToArray()),
            .. new[] { "ObjInfoBar", "DamageText" }.Select(n => One("prefab/" + n.ToLowerInvariant(), "layout", File.ReadAllBytes(Path.Combine(Assets, $"templates/prefab/{n}.layout")))),
        ]);

        static IEnumerable<(string, byte[])> All(string folder) =>
            Directory.GetFiles(Path.Combine(Assets, "templates", folder)).Select(f => One(folder + Path.GetFileNameWithoutExtension(f), "template", File.ReadAllBytes(f)));

        static (string, byte[]) One(string bundle, string kind, byte[] text)
        {
            string name = Path.GetFileName(bundle);
            return (bundle, BundleFile.Write([new(name, kind, $"{name}.{kind}", text)]));
        }
    }

    /// <summary>Beats every foe who is there.</summary>
    protected static void BeatAll()
    {
        foreach (EnemyControllerBase foe in Foes.ToArray()) foe.Kill();
    }

    /// <summary>Adds something that acts on whoever touches it, which stage texts have no word for.</summary>
    protected static MapCollisionEvent Touch(MapCollisionEnum kind, string settings, float x, float y, float width, float height, params SceneObject[] parts) =>
        Add<MapCollisionEvent>("stage_touch", StageText.SaveMarked(new MapCollisionSL { mapEvent = (int)kind, param_save = settings, B2DW = width, B2DH = height }), x, y, parts);

    /// <summary>Adds a map object with lists of its own, which stage texts have no word for.</summary>
    protected static MapObjEvent Thing(MapObjData data, MutliSubSave lists, float x, float y, params SceneObject[] parts)
    {
        data.bmgs = JsonHelper.Serialize(lists);
        return Add<MapObjEvent>("stage_event", StageText.SaveMarked(data), x, y, parts);
    }

    protected static T Add<T>(string template, string settings, float x, float y, params SceneObject[] parts) where T : EventPointBase
    {
        SceneObject made = AssetsBundleManager.Instance.GetAssetSync<SceneObject>("prefab/stage/" + template, template)!.Copy();
        made.Transform.Position = new(x, y, 0);
        foreach (SceneObject part in parts) part.Transform.SetParent(made.Transform);
        T point = made.Get<T>()!;
        point.sSyncID = "900";
        point.LoadByString(settings);
        Fight.Now.Events.Add(point);
        return point;
    }

    /// <summary>Beats a foe as a hero's shot does.</summary>
    protected static void Beat(EnemyControllerBase foe)
    {
        foe.Kill();
        Stage.TriggerStageQuest(StageUpdate.GetMainPlayerVC()!.selfBuffManager, foe.selfBuffManager, 0);
    }

    /// <summary>Puts a hero somewhere else, as if he had walked there.</summary>
    protected static void Put(VarnoCharacter hero, float x, float y)
    {
        hero.Controller.SetLogicPosition(new(new Vector3(x, y, 0)));
        hero.vLastMovePt = new(x, y, 0);
        Frames(4);
    }
}
