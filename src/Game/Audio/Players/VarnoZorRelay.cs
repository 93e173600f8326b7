using System.Text.Json.Serialization;
using Varno.Game.Heroes;

namespace Varno.Game;

/// <summary>Sounds that follow what a hero does, as the content server tells them.</summary>
public static class VarnoZorRelay
{
    public enum AudioType { NONE, VOICE, SKILL, CHARACTER, TELEPORT, CHARGE_SHOT, CALL_PET }

    /// <summary>One sound of a hero, and when it plays.</summary>
    public sealed class CharacterParam
    {
        /// <summary>The class that controls the hero.</summary>
        public string Controller = "";
        public AudioType AudioType = AudioType.SKILL;
        public string MainStatusString
        {
            get;
            set => MainStatus = Enum.TryParse(field = value, out HeroStatus.MainStatus status) ? status : HeroStatus.MainStatus.NONE;
        } = nameof(HeroStatus.MainStatus.SKILL);
        public string SubStatusString
        {
            get;
            set => SubStatus = Enum.TryParse(field = value, out HeroStatus.SubStatus status) ? status : HeroStatus.SubStatus.NONE;
        } = nameof(HeroStatus.SubStatus.SKILL0);
        /// <summary>For pets "SHEET,CUE".</summary>
        public string? CueName;
        /// <summary>Seconds.</summary>
        public float Delay;
        /// <summary>Cues of a charged shot, with commas, for the local player and for the others.</summary>
        public string ChargeSE_localPlayerString = "", ChargeSE_otherPlayerString = "";

        /// <summary>"None" when a hero does no such thing.</summary>
        [JsonIgnore] public HeroStatus.MainStatus MainStatus { get; private set; } = HeroStatus.MainStatus.SKILL;
        [JsonIgnore] public HeroStatus.SubStatus SubStatus { get; private set; } = HeroStatus.SubStatus.SKILL0;
        [JsonIgnore] public string[]? ChargeSE_localPlayer => Split(ChargeSE_localPlayerString);
        [JsonIgnore] public string[]? ChargeSE_otherPlayer => Split(ChargeSE_otherPlayerString);
        /// <summary>Sheet and cue; none unless there are exactly these two.</summary>
        [JsonIgnore] public string[]? PetSE => AudioType == AudioType.CALL_PET && CueName?.Split(',') is { Length: 2 } pair ? pair : null;

        private static string[]? Split(string cues) => cues.Length > 0 ? cues.Split(',') : null;
    }
}
