using Varno.Battle;
using Varno.Battle.Tests;
using Varno.Game.Stages;

namespace Varno.Content.Tests;

/// <summary>Wardens as their rows and templates make them, in a room with walls, and a hero who stands still.</summary>
public abstract class WardenFixture : HeroFixture
{
    /// <summary>Any boss's first status.</summary>
    private enum Any { Idle }

    private const int CallsMob = 11;
    /// <summary>Seconds.</summary>
    private const float FairWarning = 0.7f, Longest = 20;

    private readonly Dictionary<int, MOB_TABLE> _mobs;
    private readonly Dictionary<int, SKILL_TABLE> _skills;
    private readonly Dictionary<int, CONDITION_TABLE> _conditions;
    private readonly Dictionary<int, TRACKING_TABLE> _homing;
    private readonly SceneObject _asleep = new("asleep") { IsOn = false };
    protected Hero _hero = null!;

    protected WardenFixture()
    {
        // Templates name classes that no code here does.
        System.Reflection.Assembly.Load("Varno.Content.Mobs");
        System.Reflection.Assembly.Load("Varno.Content.Bosses");
        TemDataReader tables = BuiltAssets.Tables();
        _mobs = tables.Rows<MOB_TABLE>();
        _skills = tables.Rows<SKILL_TABLE>();
        _conditions = tables.Rows<CONDITION_TABLE>();
        _homing = tables.Rows<TRACKING_TABLE>();
    }

    /// <summary>Who comes from now on does so in a stage of that difficulty, which the player may have won.</summary>
    protected static void MeetIn(int difficulty, bool won)
    {
        const int Stage = 1;
        Data.STAGE_TABLE_DICT[Stage] = new() { n_ID = Stage, n_DIFFICULTY = difficulty };
        StageHelper.Instance.nLastStageID = Stage;
        if (won) PlayerNetManager.Instance.dicStage[Stage] = new();
    }

    protected PhasedEnemy Comes(int id, bool hasRoof = true)
    {
        Block(-15, 5, 1, 14);
        Block(15, 5, 1, 14);
        if (hasRoof) Block(0, 12, 31, 1);
        StageHelper.Instance.bEnemyActive = StageUpdate.bIsHost = true;
        foreach ((int skill, SKILL_TABLE row) in _skills) Data.SKILL_TABLE_DICT.TryAdd(skill, row);
        _hero = Arrive(-4);
        (_hero.AllowAutoAim, _hero.Hp, _hero.MaxHp) = (true, 1_000_000, 1_000_000);
        if (!Fight.Now.Players.Contains(_hero)) Fight.Now.Players.Add(_hero);
        return Joins(id, "boss");
    }

    /// <summary>He is there, and rests, perhaps beside others.</summary>
    protected PhasedEnemy Joins(int id, string name)
    {
        Ready(_mobs[id]);
        var boss = PoolManager.Instance.GetPoolObj<PhasedEnemy>(_mobs[id].s_MODEL)!;
        boss.sNetSerialID = name;
        boss.UpdateEnemyID(id);
        boss.SetPositionAndRotation(new(3, 0, 0), true);
        boss.SetActive(true);
        boss.Unlock();
        Until(() => boss.Is(Any.Idle), 15);
        return boss;
    }

    /// <summary>Skills may give that condition from now on.</summary>
    protected void Learn(int condition) => Data.CONDITION_TABLE_DICT[condition] = _conditions[condition];

    /// <summary>What is thrown from now on turns to somebody, if its row says so.</summary>
    protected void LetShotsTurn()
    {
        foreach ((int id, TRACKING_TABLE row) in _homing) Data.TRACKING_TABLE_DICT[id] = row;
    }

    /// <summary>Makes pools of a foe, of all that it throws and of whom it calls.</summary>
    protected MOB_TABLE Ready(int id)
    {
        Ready(_mobs[id]);
        return _mobs[id];
    }

    private void Ready(MOB_TABLE row)
    {
        Data.MOB_TABLE_DICT[row.n_ID] = row;
        if (PoolManager.Instance.IsPreload(row.s_MODEL)) return;
        // A pattern that had lived would give each of its copies a second pair of eyes.
        PoolManager.Instance.CreatePoolBaseLocal<EnemyControllerBase>(Templates.Find(row.s_MODEL)!.Copy(_asleep.Transform), row.s_MODEL, row.s_MODEL, 3);
        foreach (SKILL_TABLE skill in VarnoTableHelper.Instance.GetEnemyAllSkillData(row))
        {
            if (skill.n_EFFECT == CallsMob) Ready(_mobs[(int)skill.f_EFFECT_X]);
            StageResManager.LoadBulletBySkillTable(skill);
        }
        Frames();
    }

    /// <summary>Whoever stands so far before him is hit by the move, before he begins another, but not before he could have gone. What he only sends may need longer.</summary>
    protected PhasedEnemy HitsAfterFairWarning(int id, int move, float away, bool sends = false, bool hasRoof = true)
    {
        PhasedEnemy boss = Comes(id, hasRoof);
        boss.Controller.SetLogicPosition(new(new Vector3(_hero.Transform.Position.X + away, 0, 0)));
        (boss.Target, boss.TargetPos) = (_hero, _hero.Controller.LogicPosition);
        boss.UpdateStatus(move, "", null);
        int health = _hero.Hp;
        double since = GameTime.Now;
        bool hasRested = false;
        Until(() =>
        {
            if (GameTime.Now - since > FairWarning) hasRested |= boss.Is(Any.Idle);
            return _hero.Hp < health || !sends && hasRested && !boss.Is(Any.Idle);
        }, Longest);
        Assert.True(_hero.Hp < health, "it never hit");
        Assert.True(GameTime.Now - since >= FairWarning, $"it hit after {GameTime.Now - since:0.00} s");
        return boss;
    }

    /// <summary>He comes, and begins a move so far to the right of the hero.</summary>
    protected PhasedEnemy Begins(int id, int move, float away)
    {
        PhasedEnemy boss = Comes(id);
        boss.Controller.SetLogicPosition(boss.Controller.LogicPosition with { x = _hero.Controller.LogicPosition.x + (int)(away * 1000) });
        Begins(boss, move);
        return boss;
    }

    protected void Begins(PhasedEnemy boss, int move)
    {
        (boss.Target, boss.TargetPos) = (_hero, _hero.Controller.LogicPosition);
        boss.UpdateStatus(move, "", null);
    }

    /// <summary>A second hero, far from the first one.</summary>
    protected Hero Friend()
    {
        Hero friend = Arrive(-12);
        (friend.AllowAutoAim, friend.Hp, friend.MaxHp, friend.sNetSerialID) = (true, 1_000_000, 1_000_000, "friend");
        Fight.Now.Players.Add(friend);
        return friend;
    }

    protected void Stand(float x, float y = 0) => _hero.Controller.SetLogicPosition(new VInt3(new Vector3(x, y, 0)));

    /// <summary>Whether anything hurts the hero within so many seconds.</summary>
    protected bool Hurts(float seconds, Action? each = null)
    {
        int health = _hero.Hp;
        for (float t = 0; t < seconds && _hero.Hp >= health; t += 1 / 60f)
        {
            each?.Invoke();
            Frames();
        }
        return _hero.Hp < health;
    }

    /// <summary>After a move he rests, and can be hit himself. Twelve short cuts through the whole room take half a minute.</summary>
    protected void StandsOpen(PhasedEnemy boss) => Until(() => boss.Is(Any.Idle), 2 * Longest);

    /// <summary>A minute with somebody who walks about, and then he goes, with all that was his. Some fly through walls, all others stay in the room.</summary>
    protected void HurtsAndLeavesNothing(int id, bool stays = false)
    {
        PhasedEnemy boss = Comes(id);
        int health = _hero.Hp;
        for (int i = 0; i < 60; i++)
        {
            Frames(60);
            Assert.InRange(_hero.Transform.Position.X, -16, 16);
            _hero.Controller.SetLogicPosition(new VInt3(new Vector3(i / 2 % 7 * 4 - 12, 0, 0)));
        }
        Assert.True(_hero.Hp < health, "nobody was hurt");
        if (stays) Assert.True(boss.Transform.Position is { X: > -15 and < 15, Y: > -1 and < 20 }, $"it is at {boss.Transform.Position}");
        boss.Kill();
        // Some stay where they have fallen.
        Until(() => boss.DeadPlayCompleted && (!boss.InGame || Fight.Now.Fallen.Contains(boss)), 12);
        Frames(240);
        Assert.Equal(VInt3.zero, VarnoBattleUtility.GlobalVelocityExtra);
        Assert.False(_hero.IsStun);
        Assert.DoesNotContain(Scenes.FindAll<CollideBullet>(), box => box.IsActivate);
        Assert.DoesNotContain(Scenes.FindAll<EnemyControllerBase>(), foe => foe.InGame && !Fight.Now.Fallen.Contains(foe));
    }
}
