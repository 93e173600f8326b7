using Varno.Battle;
using Varno.Battle.Tests;
using Varno.Content.Bosses;
using Varno.Content.Mobs;
using Varno.Game.Stages;

namespace Varno.Content.Tests;

/// <summary>Wardens of the first areas as their rows and templates make them, in a room with walls, and a hero who stands still.</summary>
public class StreetWardenTests : HeroFixture
{
    /// <summary>Any boss's first status.</summary>
    private enum Any { Idle }

    private const int CallsMob = 11, Mirror = 2922;
    /// <summary>Seconds.</summary>
    private const float FairWarning = 0.7f, Longest = 20;

    private readonly Dictionary<int, MOB_TABLE> _mobs;
    private readonly Dictionary<int, SKILL_TABLE> _skills;
    protected Hero _hero = null!;

    public StreetWardenTests()
    {
        string? assets = Environment.GetEnvironmentVariable("VARNO_ASSETS");
        Assert.SkipWhen(assets is null, "./test builds the assets and names their folder");
        foreach (string content in (string[])["Varno.Content.Bosses", "Varno.Content.Mobs"]) System.Reflection.Assembly.Load(content);
        var reader = new TemDataReader();
        reader.ReadStream(File.ReadAllBytes(Path.Combine(assets!, "content", "Designs", "VarnoData.bin")));
        _mobs = reader.DeserializeTableToClass<int, MOB_TABLE>("n_ID", nameof(MOB_TABLE));
        _skills = reader.DeserializeTableToClass<int, SKILL_TABLE>("n_ID", nameof(SKILL_TABLE));
    }

    protected PhasedEnemy Comes(int id)
    {
        Block(-15, 5, 1, 12);
        Block(15, 5, 1, 12);
        StageHelper.Instance.bEnemyActive = StageUpdate.bIsHost = true;
        foreach ((int skill, SKILL_TABLE row) in _skills) Data.SKILL_TABLE_DICT.TryAdd(skill, row);
        _hero = Arrive(-4);
        (_hero.AllowAutoAim, _hero.Hp, _hero.MaxHp) = (true, 1_000_000, 1_000_000);
        if (!Fight.Now.Players.Contains(_hero)) Fight.Now.Players.Add(_hero);
        Ready(_mobs[id]);
        var boss = PoolManager.Instance.GetPoolObj<PhasedEnemy>(_mobs[id].s_MODEL)!;
        boss.sNetSerialID = "boss";
        boss.UpdateEnemyID(id);
        boss.SetPositionAndRotation(new(3, 0, 0), true);
        boss.SetActive(true);
        boss.Unlock();
        Until(() => boss.Is(Any.Idle), 10);
        return boss;
    }

    /// <summary>Makes pools of a foe, of all that it throws and of whom it calls.</summary>
    private void Ready(MOB_TABLE row)
    {
        Data.MOB_TABLE_DICT[row.n_ID] = row;
        foreach (SKILL_TABLE skill in VarnoTableHelper.Instance.GetEnemyAllSkillData(row))
        {
            if (skill.n_EFFECT == CallsMob) Ready(_mobs[(int)skill.f_EFFECT_X]);
            if (skill.s_MODEL is "" or "null" or "DUMMY") continue;
            SceneObject shot = EffectLibrary.Build(skill.s_MODEL).Copy();
            PoolManager.Instance.CreatePoolBaseLocal(shot.Get<BulletBase>() ?? shot.Add<BasicBullet>(), skill.s_MODEL, 10);
        }
        PoolManager.Instance.CreatePoolBaseLocal(Templates.Find(row.s_MODEL)!.Copy().Get<EnemyControllerBase>()!, row.s_MODEL, 3);
    }

    [Theory]
    [InlineData(1911, (int)Boss01Controller.MainStatus.Punch, 4)]
    [InlineData(1911, (int)Boss01Controller.MainStatus.LeftSwing, 4)]
    [InlineData(1911, (int)Boss01Controller.MainStatus.RightSwing, 4)]
    [InlineData(1921, (int)BS015_Controller.MainStatus.DashAttack, 7)]
    [InlineData(1921, (int)BS015_Controller.MainStatus.SwingAttack, 6)]
    [InlineData(1931, (int)BS016_Controller.MainStatus.Punch, 2)]
    [InlineData(1931, (int)BS016_Controller.MainStatus.DashAttack, 7)]
    [InlineData(1931, (int)BS016_Controller.MainStatus.SemiCharge, 7)]
    [InlineData(1931, (int)BS016_Controller.MainStatus.Charge, 7)]
    [InlineData(1931, (int)BS016_Controller.MainStatus.Trap, 9)]
    [InlineData(1941, (int)BS032_Controller.MainStatus.Run, 9)]
    [InlineData(1941, (int)BS032_Controller.MainStatus.DashJump, 9)]
    [InlineData(1941, (int)BS032_Controller.MainStatus.VerticalBullet, 6)]
    [InlineData(1941, (int)BS032_Controller.MainStatus.HorizontalBullet, 6)]
    [InlineData(1942, (int)BS032_Controller.MainStatus.SuperJump, 8)]
    [InlineData(1951, (int)BS035_Controller.MainStatus.Run, 8)]
    [InlineData(1953, (int)BS035_Controller.MainStatus.Skill2, 8)]
    [InlineData(1961, (int)BS050_Controller.MainStatus.Skill1, 7)]
    [InlineData(2921, (int)BS028_Controller.MainStatus.Skill0, 8)]
    [InlineData(2931, (int)BS034_Controller.MainStatus.ShootClaw, 6)]
    [InlineData(2931, (int)BS034_Controller.MainStatus.PushAttack, 3)]
    [InlineData(2931, (int)BS034_Controller.MainStatus.Jump, 7)]
    [InlineData(2941, (int)BS040_Controller.MainStatus.Skill_01, 7)]
    [InlineData(2941, (int)BS040_Controller.MainStatus.Skill_02, 5)]
    [InlineData(2941, (int)BS040_Controller.MainStatus.Skill_03, 7)]
    [InlineData(2941, (int)BS040_Controller.MainStatus.Skill_04, 7)]
    [InlineData(2951, (int)BS049_Controller.MainStatus.Skill2, 8)]
    [InlineData(2951, (int)BS049_Controller.MainStatus.Skill4, 7)]
    [InlineData(2961, (int)BS105_Controller.MainStatus.Skill0, 7)]
    [InlineData(2961, (int)BS105_Controller.MainStatus.Skill1, 7)]
    [InlineData(2961, (int)BS105_Controller.MainStatus.Skill2, 7)]
    [InlineData(2961, (int)BS105_Controller.MainStatus.Skill5, 8)]
    [InlineData(2915, (int)BS102_Controller.MainStatus.Skill0, 5)]
    [InlineData(2915, (int)BS102_Controller.MainStatus.Skill4, 2)]
    [InlineData(3921, (int)BS075_Controller.MainStatus.Skill0, 5)]
    [InlineData(3921, (int)BS075_Controller.MainStatus.Skill1, 6)]
    [InlineData(3921, (int)BS075_Controller.MainStatus.Skill2, 7)]
    [InlineData(3931, (int)BS033_Controller.MainStatus.Mgun, 7)]
    [InlineData(3931, (int)BS033_Controller.MainStatus.Missile, 7)]
    public void Whoever_stands_in_the_way_of_a_move_is_hit_after_a_fair_warning(int id, int move, float away)
    {
        PhasedEnemy boss = Comes(id);
        boss.SetPositionAndRotation(new(_hero.Transform.Position.X + away, 0, 0), true);
        (boss.Target, boss.TargetPos) = (_hero, _hero.Controller.LogicPosition);
        boss.UpdateStatus(move, "", null);
        int health = _hero.Hp;
        double since = GameTime.Now;
        Until(() => _hero.Hp < health, Longest);
        Assert.True(GameTime.Now - since >= FairWarning, $"it hit after {GameTime.Now - since:0.00} s");
        Until(() => boss.Is(Any.Idle), Longest);                             // and then he stands open
    }

    [Theory]
    [InlineData(1911)]
    [InlineData(1921)]
    [InlineData(1922)]
    [InlineData(1923)]
    [InlineData(1931)]
    [InlineData(1933)]
    [InlineData(1941)]
    [InlineData(1942)]
    [InlineData(1951)]
    [InlineData(1952)]
    [InlineData(1953)]
    [InlineData(1961)]
    [InlineData(1971)]
    [InlineData(2921)]
    [InlineData(2931)]
    [InlineData(2932)]
    [InlineData(2933)]
    [InlineData(2934)]
    [InlineData(2941)]
    [InlineData(2942)]
    [InlineData(2951)]
    [InlineData(2961)]
    [InlineData(2915)]
    [InlineData(3911)]
    [InlineData(3921)]
    [InlineData(3931)]
    public void A_minute_of_fight_hurts_and_its_end_leaves_nothing(int id)
    {
        PhasedEnemy boss = Comes(id);
        int health = _hero.Hp;
        for (int i = 0; i < 60; i++)
        {
            Frames(60);
            _hero.Controller.SetLogicPosition(new VInt3(new Vector3(i % 7 * 4 - 12, 0, 0)));
        }
        Assert.True(_hero.Hp < health, "nobody was hurt");
        Assert.InRange(boss.Transform.Position.X, -15, 15);
        Assert.InRange(boss.Transform.Position.Y, -1, 20);
        boss.Kill();
        Until(() => boss.DeadPlayCompleted && !boss.InGame, 12);
        Frames(240);
        Assert.DoesNotContain(Scenes.FindAll<CollideBullet>(), box => box.IsActivate);
        Assert.DoesNotContain(Scenes.FindAll<EnemyControllerBase>(), foe => foe.InGame);
    }

    [Fact]
    public void Mirrors_strike_whom_the_harbour_lamp_sees_and_leave_when_a_shutter_breaks()
    {
        PhasedEnemy lamp = Comes(2921);
        Ready(_mobs[Mirror]);
        var mirror = PoolManager.Instance.GetPoolObj<PhasedEnemy>(_mobs[Mirror].s_MODEL)!;
        mirror.UpdateEnemyID(Mirror);
        mirror.SetPositionAndRotation(new(_hero.Transform.Position.X + 3, 3, 0), true);
        lamp.UpdateStatus((int)BS028_Controller.MainStatus.Skill3, "", null);
        Until(() => lamp.Is(BS028_Controller.MainStatus.Idle), Longest);
        lamp.UpdateStatus((int)BS028_Controller.MainStatus.Skill1, "", null);
        mirror.SetActive(true);
        StageUpdate.runEnemys.Add(new() { mEnemy = mirror });
        int health = _hero.Hp;
        Until(() => _hero.Hp < health && mirror.Is(EM163_Controller.MainStatus.Skill0), Longest);
        lamp.Hurt(new() { dmg = lamp.MaxHp, owner = "" });
        Until(() => !mirror.InGame, 2);
        Assert.True(lamp.Hp > 0);
    }
}
