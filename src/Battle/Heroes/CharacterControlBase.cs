namespace Varno.Battle;

/// <summary>What one hero can do beyond what all can. The hero calls it, never the other way round; it finds him by <see cref="Hero"/>.</summary>
public abstract class CharacterControlBase : Component
{
    public VarnoCharacter Hero { get; private set; } = null!;

    /// <summary>Gives it its hero, once.</summary>
    public void LinkEntityReference(VarnoCharacter hero)
    {
        if (hero == Hero) return;
        Hero = hero;
        Setup();
    }

    protected override void OnStarted()
    {
        if (Hero is null && SceneObject.Get<VarnoCharacter>() is { } hero) LinkEntityReference(hero);
    }

    /// <summary>Readies what the hero has of his own.</summary>
    protected virtual void Setup() { }

    /// <summary>His slots have just been filled.</summary>
    public virtual void SlotsReady() { }

    /// <summary>Takes keys over, each time that the hero gets his own ones back.</summary>
    public virtual void OverrideDelegateEvent() { }

    /// <summary>Drives the running skill, once a tick.</summary>
    public abstract void CheckSkill();
    /// <summary>Breaks the running skill off.</summary>
    public virtual void ClearSkill() { }
    /// <summary>The key of a skill, 0 or 1.</summary>
    public virtual void PlayerPressSkillCharacterCall(int skillID) { }
    /// <inheritdoc cref="PlayerPressSkillCharacterCall"/>
    public virtual void PlayerReleaseSkillCharacterCall(int skillID) { }
    /// <summary>Whether the button of a skill is a stick that aims.</summary>
    public virtual bool IsAimed(int skillID) => false;
    protected internal virtual bool CanPlayerPressSkill(int skillID) => Hero.SkillKeys.CanPlayerPressSkill(skillID, true);

    /// <summary>He looks on to the same side, wherever the running skill shoots.</summary>
    public virtual bool KeepsSide => false;
    /// <summary>A step of a skill's combo is open; 0 when none is any more.</summary>
    public virtual void ChangeComboSkill(int slot, int step) { }

    // Life.
    public virtual void ControlCharacterDead() { }
    public virtual void ControlCharacterContinue() { }
    /// <summary>The hero forgets what lasted.</summary>
    public virtual void ExtraVariableInit() { }

    /// <summary>A skill uses up the whole gauge, however full it is: its button counts no uses.</summary>
    public virtual bool SpendsAll => false;

    /// <summary>His passive skills have given his gauge so many points, or taken them.</summary>
    public virtual void GaugeChanges(int points) { }

    // Pets and shields.
    public virtual void CallPet(int petID, bool isHurt, int petNum = -1, Vector3? pos = null) { }
    /// <summary>Somebody whom no skill of his has called is a companion like all others.</summary>
    internal virtual void Accompany(PetControllerBase visitor) { }
    /// <summary>Where a companion is just leaving: whoever comes because of that comes there.</summary>
    internal Vector3? PetLeavesAt { get; set; }
    /// <summary>A companion of that row is out.</summary>
    public virtual bool HasPet(int petID) => false;
    /// <summary>All his companions go.</summary>
    public virtual void RemovePet() { }
    /// <summary>Only those that lie in wait for somebody go.</summary>
    public virtual void RemoveTraps() { }
    /// <summary>Passes which companions are out and how they stand, and what his skills have laid around him.</summary>
    public virtual void PassPets(StateText state) { }
    /// <summary>How much of a hit comes through, in percent.</summary>
    public virtual int ShieldDmgReduce(HurtPassParam hit) => 100;
    /// <summary>Whether he guards himself against a hit: nothing of it comes through.</summary>
    public virtual bool GuardCalculate(HurtPassParam hit) => false;

    // Numbers.
    /// <summary>How far he aims; below 0 as his weapon has it.</summary>
    public virtual float GetCurrentAimRange() => -1;
    /// <summary>Whom the skill that runs looks for, if that needn't be whom his weapon aims at.</summary>
    public virtual IAimTarget? Sought => null;
    public virtual int JumpSpeed() => Motion.JumpSpeed;
    public virtual int DashSpeed() => Motion.DashSpeed;
    public virtual int WallSlideGravity() => Motion.MaxWallSlideGravity;

    /// <summary>Gets into a ride, if he can.</summary>
    public virtual bool Board(RideBaseObj ride) => Hero.EnterRideArmor(ride);

    // Looks and sounds.
    /// <summary>Changes what his figure is told to show in this tick.</summary>
    public virtual void Pose() { }
    /// <summary>Motions of the skills, numbered as he plays them.</summary>
    public virtual string[] GetCharacterDependAnimations() => [];
    /// <summary>Skills that aim: upward, level and downward.</summary>
    public virtual string[][] GetCharacterDependAnimationsBlendTree() => [];

    protected void PlayVoiceSE(Voice cue) => Hero.Sounds.PlayVoice(cue);
    protected void PlaySkillSE(string cue) => Hero.PlaySE(Hero.Sounds.SkillSEID, cue);
}
