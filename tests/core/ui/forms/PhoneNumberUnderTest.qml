import Orvo.Ui

PhoneNumberFields {
    width: 300
    prefix: "+48"
    onPrefixEdited: text => prefix = text
    onNumberEdited: text => number = text
}
