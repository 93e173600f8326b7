using Varno.Battle;

namespace Varno.Bench;

/// <summary>What the game does all the time: looks rows up, raises events, and steps its fighters.</summary>
internal sealed class CoreLoops : Benchmark
{
    private const int Rows = 2000, Lookups = 100_000, Events = 100_000, Steppers = 5000, Asked = 10_000, Things = 600;

    private sealed class Stepper : ILogicUpdate
    {
        public int Steps;
        public void LogicUpdate() => Steps++;
    }

    public override void Run()
    {
        VarnoDataManager.Reader = new();
        VarnoDataManager data = Data;
        var bare = new Dictionary<int, WEAPON_TABLE>();
        for (int id = 1; id <= Rows; id++) bare[id] = data.WEAPON_TABLE_DICT[id] = new() { n_ID = id };
        int found = 0;
        Action look = () => { for (int i = 0; i < Lookups; i++) found += VarnoTableHelper.Instance.GetWeaponTable(i % Rows + 1)!.n_ID; };
        Compare("100,000 rows looked up by id", look, () => { for (int i = 0; i < Lookups; i++) found += bare[i % Rows + 1].n_ID; }, 1);
        Allocates("  allocated in it", look);

        int heard = 0;
        Action<int>[] handlers = [v => heard += v, v => heard -= v, v => heard ^= v];
        GenericEventManager events = GenericEventManager.Instance;
        foreach (Action<int> handler in handlers) events.AttachEvent(EventManager.ID.UPDATE_BATTLE_POWER, handler);
        Action raise = () => { for (int i = 0; i < Events; i++) events.NotifyEvent(EventManager.ID.UPDATE_BATTLE_POWER, i); };
        Compare("100,000 events with three listeners", raise, () =>
        {
            for (int i = 0; i < Events; i++)
                foreach (Action<int> handler in handlers) handler(i);
        }, 1);
        Allocates("  allocated in it", raise);

        for (int i = 0; i < Things; i++) new SceneObject("thing");
        var stage = new SceneObject("StageUpdate").Add<StageUpdate>();
        int seen = 0;
        Compare("the running stage asked for 10,000 times", () => { for (int i = 0; i < Asked; i++) if (StageResManager.GetStageUpdate() is not null) seen++; },
            () => { for (int i = 0; i < Asked; i++) if (EngineObject.Exists(stage)) seen++; }, 0.1);

        GameLogicUpdateManager clock = GameLogicUpdateManager.Instance;
        var steppers = new ILogicUpdate[Steppers];
        for (int i = 0; i < Steppers; i++) clock.AddUpdate(steppers[i] = new Stepper());
        EngineHost.RunFrame(1 / 60f);
        clock.Init();
        // Every frame is longer than a tick, so that each of them has one.
        Action tick = () => EngineHost.RunFrame(0.06f);
        Compare("a tick of 5,000 objects, with its frame", tick, () => { foreach (ILogicUpdate s in steppers) s.LogicUpdate(); }, 0.05);
        Allocates("  allocated in it", tick);
    }
}
