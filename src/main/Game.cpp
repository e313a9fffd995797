// The features are added here.
