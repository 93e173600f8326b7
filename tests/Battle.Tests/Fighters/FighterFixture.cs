namespace Varno.Battle.Tests;

/// <summary>Fighters without a stage around them, and rows for what they carry.</summary>
public abstract class FighterFixture : FightFixture
{
    /// <summary>Notes what is done to it.</summary>
    protected class Dummy : StageObjBase
    {
        public readonly List<string> Felt = [];
        public int Record;

        public override int GetNowRecordNO() => Record;
        public override void SetStun(bool enable, bool bCheckOtherObj) => Felt.Add(enable ? "stun" : "free");
        public override void SetBanSkill(bool enable) => Felt.Add(enable ? "ban" : "unban");

        public override int Hurt(HurtPassParam hit)
        {
            Felt.Add("hurt " + hit.dmg);
            Hp -= selfBuffManager.ReduceDmgByEnergyShield(hit.dmg);
            return Hp;
        }
    }

    protected sealed class Hero : VarnoCharacter;

    protected readonly List<string> Shown = [];

    protected FighterFixture()
    {
        GenericEventManager.Instance.AttachEvent<Vector2, int, int, DamageType>(EventManager.ID.SHOW_DAMAGE,
            (_, value, _, kind) => Shown.Add($"{value} {kind}"));
    }

    protected static T Make<T>(string id, int hp = 1000) where T : StageObjBase, new()
    {
        T made = new SceneObject(id).Add<T>();
        (made.sNetSerialID, made.Hp, made.MaxHp) = (id, hp, hp);
        made.selfBuffManager.Init(made);
        return made;
    }

    protected static Dictionary<int, CONDITION_TABLE> Buffs => Data.CONDITION_TABLE_DICT;
    protected static Dictionary<int, SKILL_TABLE> Skills => Data.SKILL_TABLE_DICT;

    /// <summary>A row that lasts 5 s and counts up to three times, unless told otherwise.</summary>
    protected static int Buff(int id, PerBuffManager.BUFF_TYPE kind, float x = 0, float y = 0, float z = 0, int rule = 0, int most = 3, int seconds = 5)
    {
        Buffs[id] = new()
        {
            n_ID = id, n_EFFECT = (int)kind, f_EFFECT_X = x, f_EFFECT_Y = y, f_EFFECT_Z = z, n_STACK_RULE = rule, n_MAX_STACK = most, n_DURATION = seconds,
        };
        return id;
    }

    protected static void Ticks(StageObjBase fighter, int count)
    {
        for (int i = 0; i < count; i++) fighter.selfBuffManager.UpdateBuffTime();
    }
}
