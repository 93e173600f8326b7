namespace Varno.Battle;

/// <summary>Calling companions.</summary>
public abstract partial class HeroController
{
    private Companions _companions = null!;

    /// <summary>The companion that the running skill's row names comes, and the skill is paid for.</summary>
    /// <param name="at">Where; else where the hero stands.</param>
    protected PetControllerBase? Summon(Vector3? at = null)
    {
        SKILL_TABLE row = Row;
        _light.Ready(Act.Call, row, Middle);
        if (_now?.Cost == Cost.AtShot) Pay();
        return _companions.Call(row, Hero.CurrentActiveSkill, at);
    }

    /// <summary>A whole skill: somebody comes at once, whatever he does, and without a motion.</summary>
    protected void CallsNow(int slot) => Press(slot, () => CallNow(slot));

    /// <summary>What such a skill does.</summary>
    protected void CallNow(int slot)
    {
        SKILL_TABLE row = Hero.PlayerSkills[slot].BulletData!;
        Says(slot);
        _light.Begin();
        _light.Ready(Act.Call, row, Middle);
        _companions.Call(row, slot, Hero.Transform.Position);
        PayNow(slot);
    }

    /// <summary>The same for the row among those that hang on the running one: it comes along with a shot.</summary>
    protected PetControllerBase? SummonLink(Vector3? at = null)
    {
        SKILL_TABLE? row = Running.LinkOf(Row);
        while (row is not null and not { n_EFFECT: (int)SkillEffect.CALL_PET }) row = Running.LinkOf(row);
        return row is null ? null : _companions.Call(row, Hero.CurrentActiveSkill, at);
    }

    /// <summary>A whole skill: somebody comes at a place beside him. After the rest any key ends it.</summary>
    protected SkillPhase Calls(int slot, float comes, float ends, float rests, float ahead = 0, float height = 0, bool onRelease = false) =>
        Skill(slot, onRelease: onRelease).KeepsFacing().Speaks().After(comes, () => Summon(Hero.Transform.Position + new Vector3(ahead * (int)Hero.direction, height, 0))).Ends(ends).KeysEndItAfter(rests, BreakBy.AnyKey);

    /// <summary>His companions of a kind that are out now.</summary>
    protected IEnumerable<T> Pets<T>() where T : PetControllerBase => _companions.Out<T>();

    /// <inheritdoc cref="Companions.Dismiss"/>
    protected void Dismiss(IEnumerable<PetControllerBase> old) => _companions.Dismiss(old);

    public override void CallPet(int petID, bool isHurt, int petNum = -1, Vector3? pos = null) => _companions.Call(petID, petNum >= 0 ? petNum : null, pos);
    internal override void Accompany(PetControllerBase visitor) => _companions.Take(visitor);
    public override bool HasPet(int petID) => Pets<PetControllerBase>().Any(pet => pet.Row.n_ID == petID);
    public override void RemovePet() => Companions.SendAway(Pets<PetControllerBase>());
    public override void RemoveTraps() => Companions.SendAway(Pets<PetControllerBase>().Where(pet => pet.IsTrap));

    public override void PassPets(StateText state)
    {
        _companions.Pass(state);
        _surroundings.Pass(state);
    }
}
