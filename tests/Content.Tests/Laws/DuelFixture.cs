using Varno.Battle;
using Varno.Battle.Tests;
using Varno.Game.Stages;

namespace Varno.Content.Tests;

/// <summary>Any foe of the tables and a hero in a closed room with two ledges, which can be mirrored, and what is seen of their fight.</summary>
public abstract class DuelFixture : HeroFixture
{
    /// <summary>A tick of a fight: where both are, in thousandths and as if nothing were mirrored, and how often the hero has been hit.</summary>
    protected readonly record struct Moment(int X, int Y, int HeroX, int HeroY, int Hits, int Status);
    /// <summary>Where the hero stands, how far ahead of him the foe, and whether he walks about and jumps. Everything is mirrored where SIDE is -1.</summary>
    protected readonly record struct Place(int Side, float Hero = 0, float Away = 5, bool Walks = false);

    /// <summary>Any foe's first status.</summary>
    private enum Any { Idle }

    protected const int Second = 20, Wakes = 5;
    private const int LongestMove = 16 * Second, Rest = 2 * Second;
    private const int CallsFoe = 11, CallsGroup = 22, Seed = 7, Health = 100_000_000;
    /// <summary>So many ticks are a whole number of whatever somebody counts to.</summary>
    protected const int Round = 2520;
    private const float Wall = 15, Roof = 16, Ledge = 12;

    /// <summary>The keys of a hero who walks, with the ticks for which he holds them. RIGHT is ahead.</summary>
    private static readonly (int Ticks, ButtonId[] Keys)[] Walk =
    [
        (25, []), (14, [ButtonId.RIGHT]), (8, [ButtonId.JUMP]), (20, [ButtonId.LEFT]), (10, [ButtonId.LEFT, ButtonId.JUMP]),
        (30, []), (35, [ButtonId.RIGHT]), (9, [ButtonId.RIGHT, ButtonId.JUMP]), (15, [ButtonId.RIGHT]), (40, []), (30, [ButtonId.LEFT]),
    ];

    private static Dictionary<int, MOB_TABLE> _foes = [];
    private static Dictionary<int, SKILL_TABLE> _skills = [];
    private static Dictionary<int, TRACKING_TABLE> _tracks = [];
    private static Dictionary<int, CONDITION_TABLE> _buffs = [];
    private static Dictionary<int, PET_TABLE> _pets = [];
    /// <summary>The heroes whose weapons some foes hold.</summary>
    private static Dictionary<int, CHARACTER_TABLE> _armed = [];
    private static Dictionary<int, WEAPON_TABLE> _arms = [];

    /// <summary>The rows whose shots and helpers this battle has.</summary>
    private readonly HashSet<int> _ready = [];

    protected Hero Prey { get; private set; } = null!;
    /// <summary>Seconds between two pictures.</summary>
    protected float Picture { get; set; } = 1 / 60f;

    protected DuelFixture()
    {
        if (_foes.Count > 0) return;
        TemDataReader tables = BuiltAssets.Tables();
        (_foes, _skills) = (tables.Rows<MOB_TABLE>(), tables.Rows<SKILL_TABLE>());
        (_tracks, _buffs, _pets) = (tables.Rows<TRACKING_TABLE>(), tables.Rows<CONDITION_TABLE>(), tables.Rows<PET_TABLE>());
        (_armed, _arms) = (tables.Rows<CHARACTER_TABLE>().Where(hero => _foes.Values.Any(row => row.n_AVATAR == hero.Key)).ToDictionary(), tables.Rows<WEAPON_TABLE>());
    }

    protected static MOB_TABLE Foe(int id) => _foes[id];
    protected static MOB_TABLE Foe(string name) => _foes.Values.First(row => row.s_NAME == name);

    /// <summary>One foe for each model, weapon and way to fight, or only those whom VARNO_FOE names.</summary>
    protected static IEnumerable<MOB_TABLE> Kinds(bool wardens) =>
        Asked.Of("VARNO_FOE", _foes.Values, static row => row.s_NAME).DistinctBy(row => (row.s_MODEL, row.s_AI, row.n_AVATAR)).Where(row => Templates.Find(row.s_MODEL)?.Get<EnemyControllerBase>() is BossController == wardens);

    protected override void MakeFloor()
    {
        base.MakeFloor();
        Block(-Wall, 7, 1, 18);
        Block(Wall, 7, 1, 18);
        Block(0, Roof, 2 * Wall + 1, 1);
        foreach (int side in (int[])[-1, 1]) Block(side * Ledge, 3.5f, 5, 0.5f, "SemiBlock");
    }

    /// <summary>Another battle, in which nothing has lived before.</summary>
    protected void Begin()
    {
        Restart();
        _ready.Clear();
        Prepare();
        Add(_foes, Data.MOB_TABLE_DICT);
        Add(_skills, Data.SKILL_TABLE_DICT);
        Add(_tracks, Data.TRACKING_TABLE_DICT);
        Add(_buffs, Data.CONDITION_TABLE_DICT);
        Add(_pets, Data.PET_TABLE_DICT);
        Add(_armed, Data.CHARACTER_TABLE_DICT);
        Add(_arms, Data.WEAPON_TABLE_DICT);
        StageHelper.Instance.bEnemyActive = StageUpdate.bIsHost = true;
        Prey = Arrive();
        (Prey.AllowAutoAim, Prey.MaxHp) = (true, Health);
        if (!Fight.Now.Players.Contains(Prey)) Fight.Now.Players.Add(Prey);
        // Some come only for the marked spots of a feast.
        new SceneObject("EventSpot (3)").Add<EventSpotController>();

        static void Add<T>(Dictionary<int, T> rows, Dictionary<int, T> table)
        {
            table.EnsureCapacity(rows.Count);
            foreach ((int id, T row) in rows) table.TryAdd(id, row);
        }
    }

    /// <summary>The foe comes, and what follows depends on nothing that was before.</summary>
    protected EnemyControllerBase Meet(MOB_TABLE row, Place place, string id = "foe")
    {
        Ready(row);
        Frames(30);
        Stand(place);
        EnemyControllerBase foe = PoolManager.Instance.GetPoolObj<EnemyControllerBase>(row.s_MODEL)!;
        foe.sNetSerialID = id;
        foe.UpdateEnemyID(row.n_ID);
        Fight.Now.Foes.Add(new() { mEnemy = foe });
        Put(foe, place, 0.5f);
        foe.SetEventCtrlID(Wakes);
        foe.SetActive(true);
        foe.Unlock();
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_EVENT_CALL, new StageEventCall { nID = Wakes });
        return foe;
    }

    protected static void Put(EnemyControllerBase foe, Place place, float height = 0) => foe.SetPositionAndRotation(new((place.Hero + place.Away) * place.Side, height, 0), place.Side > 0);

    /// <summary>The hero looks at the foe, unhurt. Ticks and chance begin anew; only their number goes on.</summary>
    protected void Stand(Place place)
    {
        Prey.Hp = Health;
        Prey.Down.Clear();
        Prey.Controller.SetLogicPosition(new(new Vector3(place.Hero * place.Side, 0, 0)));
        (Prey.direction, Prey.Velocity) = ((CharacterDirection)place.Side, VInt3.zero);
        Prey.UpdateDirection();
        int now = GameLogicUpdateManager.GameFrame;
        GameLogicUpdateManager.Instance.Init();
        GameLogicUpdateManager.GameFrame = (now / Round + 1) * Round;
        // Another place is another fight.
        Fight.Now.Seed = Seed + (uint)(100 * place.Away + place.Hero);
        LooseRandom.Seed(Seed);
    }

    /// <summary>The companions of all heroes.</summary>
    protected static IEnumerable<PET_TABLE> Companions() => _pets.Values.Where(row => Templates.Find(row.s_MODEL)?.Get<PetControllerBase>() is not null);

    /// <summary>One comes to the hero, for so many seconds.</summary>
    protected PetControllerBase Call(PET_TABLE row, Place place, float seconds)
    {
        Begin();
        PoolManager.Instance.CreatePoolBaseLocal<PetControllerBase>(Templates.Find(row.s_MODEL)!.Copy(Asleep), row.s_MODEL, row.s_MODEL, 1);
        foreach (SKILL_TABLE skill in VarnoTableHelper.Instance.GetPetAllSkillData(row)) StageResManager.LoadBulletBySkillTable(skill);
        Frames(30);
        Stand(place);
        return PetControllerBase.Call(Prey, row, new() { weaponStatus = new() { nATK = 100, nHIT = 100 } }, seconds, 1, null)!;
    }

    private static Transform Asleep => new SceneObject("asleep") { IsOn = false }.Transform;

    /// <summary>A foe with all that it fires and calls, one of each: whoever comes again is the same object, though as another row it may fire something else.</summary>
    private void Ready(MOB_TABLE row)
    {
        if (!_ready.Add(row.n_ID)) return;
        // A pattern that had lived would give each of its copies a second pair of eyes.
        if (!PoolManager.Instance.IsPreload(row.s_MODEL)) PoolManager.Instance.CreatePoolBaseLocal<EnemyControllerBase>(Templates.Find(row.s_MODEL)!.Copy(Asleep), row.s_MODEL, row.s_MODEL, 1);
        foreach (SKILL_TABLE skill in VarnoTableHelper.Instance.GetEnemyAllSkillData(row))
        {
            if (skill.n_EFFECT is CallsFoe or CallsGroup && _foes.Values.FirstOrDefault(m => m.n_GROUP == (int)skill.f_EFFECT_X) is { } called) Ready(called);
            StageResManager.LoadBulletBySkillTable(skill);
        }
    }

    /// <summary>What is seen of it until it goes, or for so many ticks, or until it is over.</summary>
    protected List<Moment> Watch(EnemyControllerBase foe, Place place, int ticks, Action? before = null, Func<bool>? over = null)
    {
        List<Moment> seen = [];
        for (int hits = 0, health = Prey.Hp; seen.Count < ticks && foe.InGame && over?.Invoke() != true; health = Prey.Hp)
        {
            if (place.Walks) WalkOn(seen.Count, place.Side);
            for (int end = GameLogicUpdateManager.GameFrame + 1; GameLogicUpdateManager.GameFrame < end; Frames(1, Picture)) before?.Invoke();
            if (Prey.Hp < health) hits++;
            (VInt3 at, VInt3 hero) = (foe.Controller.LogicPosition, Prey.Controller.LogicPosition);
            seen.Add(new(place.Side * at.x, at.y, place.Side * hero.x, hero.y, hits, Moves.Now(foe)));
        }
        return seen;
    }

    /// <summary>He holds the keys of that tick. To the left everything is mirrored.</summary>
    protected void WalkOn(int tick, int side)
    {
        tick %= Walk.Sum(static step => step.Ticks);
        Prey.Down.Clear();
        foreach (ButtonId key in Walk.First(step => (tick -= step.Ticks) < 0).Keys)
            Prey.Down.Add(side > 0 ? key : key switch { ButtonId.LEFT => ButtonId.RIGHT, ButtonId.RIGHT => ButtonId.LEFT, _ => key });
    }

    /// <summary>Each of a Warden's moves from his rest to his next one, or only some, and what comes of it as long as it lingers, or until it has hit.</summary>
    protected Dictionary<string, List<Moment>> AllMoves(MOB_TABLE row, Place place, string[]? only = null, Action? before = null, int lingers = 0, bool untilHit = false)
    {
        float picture = Picture;
        Begin();
        StageUpdate.bIsHost = false;
        var warden = (PhasedEnemy)Meet(row, place);
        Dictionary<string, List<Moment>> seen = [];
        foreach ((int number, string name) in Moves.Of(warden))
        {
            if (only?.Contains(name) == false) continue;
            int ticks = 0, rests = 0;
            // Nobody looks at what is between two moves.
            Picture = MathF.Max(picture, 1 / 60f);
            Watch(warden, place, LongestMove, over: () => warden.Is(Any.Idle) && rests++ >= (untilHit ? lingers : 0));
            Picture = picture;
            // Some never come down.
            float height = warden.Motion.IgnoreGravity ? warden.Controller.LogicPosition.vec3.Y : 0;
            Put(warden, place, height);
            Stand(place);
            Ticks(Rest);
            if (!warden.InGame) break;
            Put(warden, place, height);
            Stand(place);
            // He decides this one alone.
            (StageUpdate.bIsHost, warden.Target) = (true, Prey);
            warden.UploadEnemyStatus(number);
            rests = 0;
            seen[name] = Watch(warden, place, LongestMove, before, () =>
            {
                if (ticks++ < 2) return false;
                // He says for whom the rest of a move is, but begins nothing else. Who wants to see what comes of it lets those whom he has called do what they like.
                bool goesOn = warden.Is((Any)number) && !name.Contains("Idle", StringComparison.Ordinal);
                foreach (StageUpdate.EnemyCtrlID entry in Fight.Now.Foes)
                    if (entry.mEnemy is { } foe && (foe == warden ? !goesOn : lingers == 0)) foe.bWaitNetStatus = true;
                return untilHit && Prey.Hp < Health || warden.Is(Any.Idle) && rests++ >= lingers;
            });
            (StageUpdate.bIsHost, warden.bWaitNetStatus) = (false, false);
        }
        return seen;
    }

    /// <summary>To be done before each frame: from that tick on the player pauses, for so many frames.</summary>
    protected static Action Pause(int from, int frames)
    {
        bool isFrozen = false;
        return () =>
        {
            VarnoGameManager game = VarnoGameManager.Instance;
            if (GameLogicUpdateManager.GameFrame < from) return;
            game.IsGamePause = frames > 0;
            if (game.IsGamePause) frames--;
            // Only the scene of a battle does so by itself.
            if (game.IsGamePause != isFrozen) StageUpdate.LockAllAnimator(isFrozen = game.IsGamePause);
        };
    }

    protected static int Hits(List<Moment> fight) => fight is [.., var last] ? last.Hits : 0;

    /// <summary>In what two fights differ, if it is more than a few ticks or a step; null when they are alike.</summary>
    protected static string? Difference(List<Moment> one, List<Moment> other, int late = 3, int step = 400)
    {
        for (int tick = 0; tick < Math.Max(one.Count, other.Count) - late; tick++)
        {
            Moment now = one.ElementAtOrDefault(tick), then = other.ElementAtOrDefault(tick);
            if (tick >= one.Count || tick >= other.Count) return $"lasts {one.Count} ticks and {other.Count}";
            List<Moment> near = other.GetRange(Math.Max(0, tick - late), Math.Min(other.Count, tick + late + 1) - Math.Max(0, tick - late));
            if (!near.Exists(m => m.Hits == now.Hits)) return $"has hit {now.Hits} times and {then.Hits} after {tick / (float)Second:0.0} s";
            if (!near.Exists(m => Math.Abs(m.X - now.X) + Math.Abs(m.Y - now.Y) < step)) return $"is at {now.X},{now.Y} and at {then.X},{then.Y} after {tick / (float)Second:0.0} s";
            if (!near.Exists(m => Math.Abs(m.HeroX - now.HeroX) + Math.Abs(m.HeroY - now.HeroY) < step)) return $"moves the hero to {now.HeroX},{now.HeroY} and to {then.HeroX},{then.HeroY}";
        }
        return null;
    }
}
