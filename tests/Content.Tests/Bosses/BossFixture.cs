using Varno.Battle;
using Varno.Battle.Tests;
using Varno.Game.Stages;

namespace Varno.Content.Tests;

/// <summary>A boss as his template makes him, with plain shots, on a floor with walls, and a hero who stands still.</summary>
public abstract class BossFixture<T> : HeroFixture where T : BossController
{
    protected readonly T Boss;
    private readonly Hero _hero;

    /// <summary>From slot EMBER on its attacks are shots.</summary>
    protected BossFixture(string template, int ember, Type? shot = null)
    {
        Block(-15, 5, 1, 12);
        Block(15, 5, 1, 12);
        for (int i = 0; i < 12; i++) Row(40101 + i, r => (r.n_EFFECT, r.f_EFFECT_X, r.f_DISTANCE, r.n_SPEED, r.s_MODEL) = (1, 100, 20, 8, i >= ember ? "coal" : "null"));
        Data.MOB_TABLE_DICT[1901] = new() { n_ID = 1901, n_TYPE = 2, n_HP = 10000, n_ATK = 100, s_AI = "mob_001", n_SKILL_1 = 40101, n_SKILL_2 = 40102, n_SKILL_3 = 40103, n_SKILL_4 = 40104, n_SKILL_5 = 40105,
            n_SKILL_6 = 40106, n_SKILL_7 = 40107, n_SKILL_8 = 40108, n_SKILL_9 = 40109, n_SKILL_10 = 40110, n_SKILL_11 = 40111, n_SKILL_12 = 40112 };
        PoolManager.Instance.CreatePoolBaseLocal((BasicBullet)new SceneObject("coal").Add(shot ?? typeof(BasicBullet)), "coal", 10);
        StageHelper.Instance.bEnemyActive = true;
        _hero = Arrive(-4);
        if (!Fight.Now.Players.Contains(_hero)) Fight.Now.Players.Add(_hero);
        (_hero.AllowAutoAim, _hero.Hp, _hero.MaxHp) = (true, 100_000, 100_000);
        Boss = Templates.Find(template)!.Copy().Get<T>()!;
        Boss.sNetSerialID = "boss";
        Boss.UpdateEnemyID(1901);
        Boss.SetPositionAndRotation(default, true);
        Boss.SetActive(true);
    }

    /// <summary>The stage lets him go, and he has shown himself.</summary>
    protected void Fights<S>(S idle) where S : struct, Enum
    {
        Boss.Unlock();
        Until(() => Boss.Is(idle));
    }

    /// <summary>How far to the right of the hero he stands.</summary>
    protected float Away => Boss.Transform.Position.X - _hero.Transform.Position.X;

    /// <summary>He begins a move so far away from the hero.</summary>
    protected void Begins<S>(S move, float away) where S : struct, Enum
    {
        Boss.Controller.SetLogicPosition(new(new Vector3(_hero.Transform.Position.X + away, 0, 0)));
        (Boss.Target, Boss.TargetPos) = (_hero, _hero.Controller.LogicPosition);
        Boss.Go(move);
    }
}
